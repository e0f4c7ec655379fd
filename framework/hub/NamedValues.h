// RastelFramework: values and operations of components, found by name, and conditions over them.
//
//   SendMessage("Door.Open");                              on the first active Door
//   ControllaCondizione("score >= 10 && !IsOver", this);
//
// The names are those that DESCRIBE registers. It keeps neither what an operation returns nor the type behind
// a reference to a component, so a description lists these once more, and also what content must not set and
// parts of a vector or record:
//
//   DESCRIBE(Door, Component) { FIELDS(score); OPERATIONS(Open); NAMED_VALUES(IsOver, lock, place.x); }
#pragma once

#include "runtime/base/DateTime.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/Describe.h"

#include <variant>

namespace RastelFramework {

struct ValoreEnum {
    std::string nome;
    bool operator==(const ValoreEnum&) const = default;
};
// A list, a vector, a record: nothing that a condition can work with.
struct ValoreComposto {
    bool operator==(const ValoreComposto&) const = default;
};
using Valore = std::variant<std::monostate, bool, long long, float, std::string, DateTime, ValoreEnum,
                            Ref<Object>, Ref<Component>, ValoreComposto>;

template <class T> Valore ComeValore(const T& value) {
    if constexpr (std::is_same_v<T, char>)
        return std::string(1, value);
    else if constexpr (std::is_enum_v<T>)
        return ValoreEnum{std::string(NameOf(value))};
    else if constexpr (std::is_floating_point_v<T>)
        return float(value);
    else if constexpr (std::is_constructible_v<Valore, T>)
        return value;
    else
        return ValoreComposto();
}

// These warn of what fails, and give none then.
std::optional<Valore> LeggiMembro(const ComponentType& tipo, std::string_view nomeCampo, Component* oggetto);
std::optional<Valore> LeggiPercorso(std::string_view percorso, Component* destinatario);

// False where the value has no such form.
bool Converti(const Valore& valore, Valore& risultato);
bool Converti(const Valore& valore, bool& risultato);
bool Converti(const Valore& valore, int& risultato);
bool Converti(const Valore& valore, long long& risultato);
bool Converti(const Valore& valore, float& risultato);
bool Converti(const Valore& valore, std::string& risultato);
template <class T> bool Converti(const Valore& valore, T& risultato) {
    if constexpr (std::is_enum_v<T>) {
        const auto* named = std::get_if<ValoreEnum>(&valore);
        const auto found = named ? EnumFromName<T>(named->nome) : std::nullopt;
        if (found) risultato = *found;
        return found.has_value();
    } else {
        const T* same = std::get_if<T>(&valore);
        if (same) risultato = *same;
        return same;
    }
}
void AvvisaNonConvertito(const Valore& valore, std::string_view nomeCampo);

template <class T = Valore> T ConvertiGeneric(const Valore& valore, std::string_view nomeCampo = {}) {
    T risultato{};
    if (!Converti(valore, risultato)) AvvisaNonConvertito(valore, nomeCampo);
    return risultato;
}
// An operation without an argument, which is called, or a field; of the type or of its direct base.
template <class T = Valore>
T PrendiValore(const ComponentType& tipo, std::string_view nomeCampo, Component* oggetto) {
    const auto valore = LeggiMembro(tipo, nomeCampo, oggetto);
    return valore ? ConvertiGeneric<T>(*valore, nomeCampo) : T();
}
// "member", "field.field.member" or "Type.field.member".
template <class T = Valore> T SendMessage(std::string_view nomeEvento, Component* destinatario = nullptr) {
    const auto valore = LeggiPercorso(nomeEvento, destinatario);
    return valore ? ConvertiGeneric<T>(*valore, LastName(nomeEvento)) : T();
}

enum class OperatoreLogico { AND, OR };
constexpr bool ComparazioneLogica(bool valoreUno, bool valoreDue, OperatoreLogico operatoreLogico) {
    if (operatoreLogico == OperatoreLogico::AND) return valoreUno && valoreDue;
    return operatoreLogico == OperatoreLogico::OR && (valoreUno || valoreDue);
}
// From left to right, without precedence or brackets; every term is evaluated. One without a value is false.
bool ControllaCondizione(std::string_view condizione, Component* oggetto);
bool ControllaCondizioneSingola(std::string_view condizione, Component* oggetto);
bool ConvertiInBooleana(const Valore& var);

void AddNamedValue(const ComponentType& type, std::string_view name, Valore (*read)(Component&));

} // namespace RastelFramework

#define NAMED_VALUES(...) FOR_EACH(DESCRIBE_NAMED_VALUE, __VA_ARGS__)
#define DESCRIBE_NAMED_VALUE(member)                                                                         \
    RastelFramework::AddNamedValue(TypeOf<Self>(), #member, [](Component& component) {                       \
        return [](auto& self) {                                                                              \
            if constexpr (requires { self.member(); })                                                       \
                return RastelFramework::ComeValore(self.member());                                           \
            else                                                                                             \
                return RastelFramework::ComeValore(self.member);                                             \
        }(static_cast<Self&>(component));                                                                    \
    });
