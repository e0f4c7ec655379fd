// The events of the framework's components. They know who listens: what the content has wired (persistent
// listeners) and what code has added (runtime listeners) are counted apart.
//
//   button->callback.onTap.AddRuntimeListener({this, &Menu::Open});
#pragma once

#include "runtime/object/Event.h"
#include "runtime/ui/PointerHandler.h"

template <class T = void> class EventoWrapped;

template <> class EventoWrapped<void> {
public:
    using Funzione = Callback<void()>;

    Event<> evento;
    int runtimeListenerCount = 0;

    void Invoke() { evento.Invoke(); }
    void AddRuntimeListener(Funzione funzione) {
        ++runtimeListenerCount;
        evento.Add(std::move(funzione));
    }
    // Removes an equal listener (see Callback). The count goes down whether there was one or not.
    void RemoveRuntimeListener(const Funzione& funzione) {
        --runtimeListenerCount;
        evento.Remove(funzione);
    }
    int GetPersistentEventCount() const { return evento.WiredCount(); }
    int GetRuntimeEventCount() const { return runtimeListenerCount; }
    int GetEventCount() const { return GetPersistentEventCount() + runtimeListenerCount; }
};

// Also hands over a value, to an event of its own; what is counted are the listeners without one.
template <class T> class EventoWrapped : public EventoWrapped<> {
public:
    Event<T> evento;
    void Invoke(T parametro) { evento.Invoke(std::move(parametro)); }
};

// The same under the names of the utility library.
template <class T = void> class WrappedEvent;

template <> class WrappedEvent<void> : public EventoWrapped<> {
public:
    void ClearRuntimeListeners() {
        runtimeListenerCount = 0;
        evento.Clear();
    }
};

template <class T> class WrappedEvent : public WrappedEvent<> {
public:
    Event<T> evento;
    void Invoke(T parameter) { evento.Invoke(std::move(parameter)); }
};

// In content it is written like any event: `onTap: Menu.Open`.
template <class T>
    requires std::is_base_of_v<EventoWrapped<>, T>
struct FieldCodec<T> {
    static void Read(T& event, const Node& node, ContentReader& reader) {
        KindOf<decltype(event.evento)>().read(&event.evento, node, reader);
    }
    static void Copy(T& to, const T& from) { KindOf<decltype(to.evento)>().copy(&to.evento, &from.evento); }
};

// Events that hand over a value and that content can wire. They are plain ones and count as such.
using EventoStringa = Event<std::string>;
using EventoInt = Event<int>;
using EventoFloat = Event<float>;
using EventoBool = Event<bool>;
using EventoPointer = Event<PointerEvent&>;
using EventoVector3 = Event<Vec3>;
using EventoVector2 = Event<Vec2>;
using EventoOggetto = Event<Ref<Object>>;
using EventoTrasformazione = EventoOggetto;
using EventoWrappedStringa = EventoStringa;
using EventoWrappedInt = EventoInt;
using EventoWrappedFloat = EventoFloat;
using EventoWrappedBool = EventoBool;
using EventoWrappedPointer = EventoPointer;
using EventoWrappedVector3 = EventoVector3;
using EventoWrappedVector2 = EventoVector2;

template <> struct FieldCodec<PointerEvent> {
    static void Read(PointerEvent&, const Node& node, ContentReader& reader) {
        reader.Fail(node, "only a finger makes this value; leave the brackets out");
    }
};
