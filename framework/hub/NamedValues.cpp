/*
 * Finds values of components by a written path and evaluates conditions written as text.
 * LeggiPercorso walks a path from component to component, LeggiMembro reads one member of each
 * through Read and ReadOwn, and the result travels as a Valore until a Converti overload gives it
 * the type the caller wants. ControllaCondizione cuts its text into terms and reads the names in
 * them through SendMessage, so conditions follow the same path. The one shared state is the table
 * of readers that AddNamedValue fills. A lookup that fails logs a warning and gives none.
 */
#include "framework/hub/NamedValues.h"

#include "runtime/object/World.h"
#include "shared/utils/CultureInfoUtil.h"

#include <cmath>
#include <utility>

namespace RastelFramework {
namespace {

// Filled before main, like the descriptions that it belongs to.
auto& NamedValues() {
    // Made at the first call, so it is there for whichever static initializer registers first. The
    // keys hold views, so the characters of a name must live as long as the table; NAMED_VALUES
    // passes literals.
    static std::map<std::pair<const ComponentType*, std::string_view>, Valore (*)(Component&)> readers;
    return readers;
}

// Returns nullopt so that a caller can warn and give none in one statement.
template <class... Texts> std::nullopt_t Warn(const Texts&... texts) {
    std::string line;
    (line.append(texts), ...);
    PlatformLog(LogLevel::Warning, line);
    return std::nullopt;
}

// Tries the listed types one after another. The cast holds only because each type has one
// FieldKind object, known by its address. ComeValore then widens an int to long long and narrows a
// double to float, so conditions meet just one integer and one fractional type.
template <class T, class... Others> Valore ReadAs(const FieldKind& kind, const void* field) {
    if (&kind == &KindOf<T>()) return ComeValore(*static_cast<const T*>(field));
    if constexpr (sizeof...(Others) > 0) {
        return ReadAs<Others...>(kind, field);
    } else {
        // Of all other kinds, only an enumeration is both state and written as a bare word.
        StateHash hash;
        // A hash that still equals a fresh one shows that this kind adds nothing to it, so its
        // text is not taken for an enumerator's name.
        kind.hash(field, hash);
        const std::string text = kind.text(field);
        if (hash.Value() != StateHash().Value() && !text.empty() && std::isalpha(std::uint8_t(text[0])))
            return ValoreEnum{text};
        return ValoreComposto();
    }
}

// A registered reader comes first, so for an operation listed in both places the reader's result
// is kept. Otherwise the operation is called and gives an empty Valore, which means "found, but
// without a value"; nullopt means that there is no such name. Reading can therefore change the
// component.
std::optional<Valore> ReadOwn(const ComponentType& type, std::string_view name, Component& component) {
    if (const auto named = NamedValues().find({&type, name}); named != NamedValues().end())
        return named->second(component);
    for (const Operation& operation : type.operations) {
        if (operation.name != name || operation.argument) continue;
        operation.call(component, nullptr);
        return Valore();
    }
    for (const Field& field : type.fields)
        if (field.name == name)
            return ReadAs<bool, int, long long, float, double, std::string, Ref<Object>>(*field.kind,
                                                                                         field.in(component));
    return {};
}

// The type's own member hides one of the same name in its base. The base may be null, and the
// base's own base is not searched.
std::optional<Valore> Read(const ComponentType& type, std::string_view name, Component& component) {
    for (const ComponentType* each : {&type, type.base})
        if (auto value = each ? ReadOwn(*each, name, component) : std::nullopt) return value;
    return {};
}

Component* FirstActive(const ComponentType& type) {
    for (Component* component : TheWorld().All<Component>())
        if (component->IsAlive() && component->Type().Is(type)) return component;
    return nullptr;
}

// A flag counts as 1 or 0 and text is parsed; dates, enumerators, references and empty values have
// no number.
std::optional<double> NumberOf(const Valore& value) {
    if (const auto* flag = std::get_if<bool>(&value)) return *flag;
    if (const auto* integer = std::get_if<long long>(&value)) return double(*integer);
    if (const auto* number = std::get_if<float>(&value)) return *number;
    if (const auto* text = std::get_if<std::string>(&value)) return Culture::ReadDouble(*text);
    return {};
}

// The search goes on behind the replacement, so "a||b" becomes "a|b" and ends. `part` must not be
// empty: with an empty `instead` as well, the loop would never move on.
std::string Without(std::string text, std::string_view part, std::string_view instead = {}) {
    for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; at += instead.size())
        text.replace(at, part.size(), instead);
    return text;
}

bool NoCondition() {
    Warn("Controllo Condizione: nessuna condizione ricevuta!");
    return false;
}

// The left value decides how a number is read: "10" becomes a long long beside a long long and a
// float beside a float. Text that starts with neither a quote nor a digit is the path of another
// member. The empty result at the end has a different index from `left`, which the caller reports
// as a difference in type.
Valore RightSide(const Valore& left, std::string text, Component* object) {
    if (text.starts_with('"')) return Without(text, "\"");
    if (text.empty() || !std::isdigit(std::uint8_t(text[0]))) return SendMessage(text, object);
    // Drops the suffix of a float: "2.5f" becomes "2.5".
    if (text.find('f') != text.npos) text.pop_back();
    if (const auto integer = Culture::ReadInteger(text); integer && std::holds_alternative<long long>(left))
        return ComeValore(*integer);
    if (const auto number = Culture::ReadDouble(text); number && std::holds_alternative<float>(left))
        return ComeValore(*number);
    return {};
}

// Both sides must hold the same alternative, or std::get throws; the caller compares the indices
// first.
bool Compare(const Valore& left, std::string_view sign, const Valore& right) {
    if (sign == "==") return left == right;
    if (sign == "!=") return left != right;
    auto order = std::partial_ordering::unordered;
    if (const auto* integer = std::get_if<long long>(&left))
        order = *integer <=> std::get<long long>(right);
    else if (const auto* number = std::get_if<float>(&left))
        order = *number <=> std::get<float>(right);
    else
        Warn("Controlla condizione: valori non supportati!");
    // An unordered result, from a nan or from a type without order, makes all four signs false.
    // For 10 >= 10 the first half is false and the second true.
    return (sign[0] == '<' ? order < 0 : order > 0) || (sign.ends_with('=') && order == 0);
}

} // namespace

void AddNamedValue(const ComponentType& type, std::string_view name, Valore (*read)(Component&)) {
    NamedValues()[{&type, name}] = read;
}

// The type check must come before Read, because readers and fields treat the component as being of
// `tipo`.
std::optional<Valore> LeggiMembro(const ComponentType& tipo, std::string_view nomeCampo, Component* oggetto) {
    if (oggetto && oggetto->Type().Is(tipo))
        if (auto value = Read(tipo, nomeCampo, *oggetto)) return value;
    return Warn("SendMessage: non trovo nè metodi nè variabili chiamate :", nomeCampo, " in ", tipo.name);
}

// With "Door.lock.count" the first part names a type, so the walk starts at the first active Door;
// "lock" must then give a reference to a component, and "count" is read from that one. A type's
// name wins over a member of `destinatario` with the same name, and a path without a dot is never
// tried as a type.
std::optional<Valore> LeggiPercorso(std::string_view percorso, Component* destinatario) {
    if (percorso.empty()) return Warn("SendMessage: inserisci un nome al campo da cercare!");
    std::size_t dot = percorso.find('.');
    if (dot == percorso.npos && !destinatario) return Warn("SendMessage: campo non trovato! ", percorso);

    Component* current = destinatario;
    std::string_view rest = percorso;
    const ComponentType* type = dot == percorso.npos ? nullptr : ComponentType::Find(percorso.substr(0, dot));
    if (type) {
        current = FirstActive(*type);
        if (!current) return Warn("SendMessage: non trovo istanze di  ", type->fullName);
        rest.remove_prefix(dot + 1);
    } else if (current) {
        type = &current->Type();
    } else {
        return Warn("SendMessage: stai chiamando un evento di un istanza senza aver passato un object ",
                    percorso);
    }
    for (; (dot = rest.find('.')) != rest.npos; rest.remove_prefix(dot + 1)) {
        // Registered names may contain dots themselves, so the whole rest is tried before it is
        // split. Read is used here because a miss is normal and must not warn.
        if (auto part = Read(*type, rest, *current)) return part; // "place.x"
        const auto value = LeggiMembro(*type, rest.substr(0, dot), current);
        if (!value) return {};
        const auto* next = std::get_if<Ref<Component>>(&*value);
        if (!next || !*next) return Warn("SendMessage: campo non trovato! ", percorso);
        current = next->Get();
        type = &current->Type();
    }
    return LeggiMembro(*type, rest, current);
}

// Keeps back what a condition can't compare. An empty value passes, so calling an operation
// through SendMessage gives no warning.
bool Converti(const Valore& valore, Valore& risultato) {
    if (std::holds_alternative<Ref<Component>>(valore) || std::holds_alternative<ValoreComposto>(valore))
        return false;
    risultato = valore;
    return true;
}

// Text must be the word true or false, in any case and with blanks around it; "1" as text fails,
// while the number 1 is true.
bool Converti(const Valore& valore, bool& risultato) {
    if (const auto* text = std::get_if<std::string>(&valore)) {
        std::string word(Trim(*text));
        for (char& letter : word) letter = char(std::tolower(std::uint8_t(letter)));
        risultato = word == "true";
        return risultato || word == "false";
    }
    const auto number = NumberOf(valore);
    risultato = number.value_or(0) != 0;
    return number.has_value();
}

bool Converti(const Valore& valore, long long& risultato) {
    std::optional<long long> integer;
    if (const auto* same = std::get_if<long long>(&valore))
        integer = *same;
    else if (const auto* text = std::get_if<std::string>(&valore))
        integer = Culture::ReadInteger(*text);
    else if (const auto number = NumberOf(valore); number && std::abs(*number) < 9e18)
        integer = std::llrint(*number);
    risultato = integer.value_or(0);
    return integer.has_value();
}

// 3000000000 doesn't fit, so it fails and leaves `risultato` as it was.
bool Converti(const Valore& valore, int& risultato) {
    long long wide = 0;
    if (!Converti(valore, wide) || !std::in_range<int>(wide)) return false;
    risultato = int(wide);
    return true;
}

bool Converti(const Valore& valore, float& risultato) {
    const auto number = NumberOf(valore);
    risultato = float(number.value_or(0));
    return number.has_value();
}

// An empty value succeeds without touching `risultato`, which ConvertiGeneric has made an empty
// string.
bool Converti(const Valore& valore, std::string& risultato) {
    if (const auto* text = std::get_if<std::string>(&valore))
        risultato = *text;
    else if (const auto* named = std::get_if<ValoreEnum>(&valore))
        risultato = named->nome;
    else if (const auto* flag = std::get_if<bool>(&valore))
        risultato = *flag ? "True" : "False";
    else if (const auto* integer = std::get_if<long long>(&valore))
        risultato = std::to_string(*integer);
    else if (const auto* number = std::get_if<float>(&valore))
        risultato = Ostrevan::Shared::Utils::CultureInfoUtil::current().Write(*number);
    else if (const auto* date = std::get_if<DateTime>(&valore))
        risultato = date->ToSortable();
    else
        return std::holds_alternative<std::monostate>(valore);
    return true;
}

void AvvisaNonConvertito(const Valore& valore, std::string_view nomeCampo) {
    Warn(std::holds_alternative<Ref<Object>>(valore) ? "Send Message: oggetto di scena non convertito! "
                                                     : "Send Message: valore di ritorno errato! ",
         nomeCampo);
}

// Unlike Converti, any text that isn't empty is true, even "false". A value that has no number,
// such as a date or an enumerator, counts as true.
bool ConvertiInBooleana(const Valore& var) {
    if (const auto* object = std::get_if<Ref<Object>>(&var)) return bool(*object);
    if (const auto* text = std::get_if<std::string>(&var)) return !text->empty();
    return !std::holds_alternative<std::monostate>(var) && NumberOf(var).value_or(1) != 0;
}

bool ControllaCondizione(std::string_view condizione, Component* oggetto) {
    std::string text =
        Without(Without(Without(Without(std::string(condizione), " "), "||", "|"), "&&", "&"), "()");
    // Joints at either end would leave empty terms. If nothing else is there, both lines leave the
    // text empty, and the single term then warns and is false.
    text.erase(0, text.find_first_not_of("|&"));
    text.erase(text.find_last_not_of("|&") + 1);

    // True joined by AND leaves the first term to decide alone. With a and b true and c false,
    // "a||b&&c" gives (true || true) && false, which is false.
    bool result = true;
    auto joint = OperatoreLogico::AND;
    for (std::string_view rest = text;;) {
        const std::size_t end = rest.find_first_of("|&");
        result = ComparazioneLogica(result, ControllaCondizioneSingola(rest.substr(0, end), oggetto), joint);
        if (end == rest.npos) return result;
        joint = rest[end] == '|' ? OperatoreLogico::OR : OperatoreLogico::AND;
        rest.remove_prefix(end + 1);
    }
}

bool ControllaCondizioneSingola(std::string_view condizione, Component* oggetto) {
    if (condizione.empty()) return NoCondition();
    // The longer signs stand before their beginnings, otherwise "a<=5" would be split at "<" and
    // leave "=5".
    for (const std::string_view sign : {"==", "!=", "<=", "<", ">=", ">"}) {
        const std::size_t at = condizione.find(sign);
        if (at == condizione.npos) continue;
        const std::string_view name = condizione.substr(0, at), rest = condizione.substr(at + sign.size());
        const std::string text(rest.substr(0, rest.find(sign)));

        const Valore left = SendMessage(name, oggetto);
        // The right side is an enumerator's name here and is not looked up as a member, so quotes
        // around it are optional.
        if (const auto* named = std::get_if<ValoreEnum>(&left))
            return Compare(named->nome, sign, text.starts_with('"') ? Without(text, "\"") : text);
        const Valore right = RightSide(left, text, oggetto);
        // Two empty values have the same index, yet the condition is false, even with "!=".
        if (left.index() == right.index()) return left != Valore() && Compare(left, sign, right);
        Warn("Controlla condizione: ", name, " e ", text, " sono tipo diverso!");
        return false;
    }
    const std::string term = Without(std::string(condizione), "!");
    const Valore value = SendMessage(term, oggetto);
    // `term` equals `condizione` only when there was no "!", so "!IsOver" holds when IsOver is
    // false. A name without a value gives false either way.
    return value != Valore() && ConvertiInBooleana(value) == (term == condizione);
}

} // namespace RastelFramework
