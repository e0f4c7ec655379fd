// RastelFramework: lists of things and of flags. Where the standard library says it as shortly, use that.
#pragma once

#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"
#include "runtime/object/FieldKind.h"
#include "runtime/object/World.h"

#include <algorithm>
#include <numeric>
#include <span>

namespace RastelFramework {

// Nothing at all: an empty or broken reference. Plain values are never missing; nor is a string_view, which
// crashes when it is compared with nullptr.
template <class T> bool IsMissing(const T& element) {
    if constexpr (requires { element == nullptr && !element; })
        return element == nullptr;
    else
        return false;
}
// What stands for nothing: an empty reference, 0, a colour that can't be seen.
template <class T> constexpr T Nothing() {
    if constexpr (std::is_same_v<T, Color>)
        return {0, 0, 0, 0};
    else
        return {};
}

template <class T> void AggiungiAllArray(std::vector<T>& array, std::type_identity_t<T> elemento) {
    array.push_back(std::move(elemento));
}
template <class T> void ConcatenaArray(std::vector<T>& array, const std::vector<T>& arrayDaAggiungere) {
    const std::size_t count = arrayDaAggiungere.size(); // they may be the same list
    array.reserve(array.size() + count);
    for (std::size_t i = 0; i < count; ++i) array.push_back(arrayDaAggiungere[i]);
}
template <class T> void CopiaArray(const std::vector<T>& da, std::vector<T>& a) { a = da; }
template <class T> bool ComparaArray(const std::vector<T>& array1, const std::vector<T>& array2) {
    return array1 == array2;
}
// What is missing is nowhere.
template <class T> bool Contains(const std::vector<T>& array, const std::type_identity_t<T>& elemento) {
    return !IsMissing(elemento) && std::find(array.begin(), array.end(), elemento) != array.end();
}
template <class T> std::vector<T> EliminaValoriNullDaArray(std::vector<T> array) {
    std::erase_if(array, [](const T& element) { return IsMissing(element); });
    return array;
}

// Moves all by one place, towards the front if asked. What falls off the end comes in again at the other with
// `loop`, otherwise that place becomes empty.
template <class T> void Shift(std::vector<T>& array, bool loop = false, bool indietreggia = false) {
    if (array.empty()) return;
    if (indietreggia)
        std::rotate(array.begin(), array.begin() + 1, array.end());
    else
        std::rotate(array.begin(), array.end() - 1, array.end());
    if (!loop) (indietreggia ? array.back() : array.front()) = Nothing<T>();
}

// `metodoPerParagonare` gives a number below 0 when its first argument comes first. One that contradicts
// itself, as any does among floats with a nan, leaves the list in some order; std::sort would leave the list.
template <class T, class Compare> void Ordina(std::vector<T>& lista, Compare&& metodoPerParagonare) {
    const auto isBefore = [&](const T& a, const T& b) { return metodoPerParagonare(a, b) < 0; };
    std::make_heap(lista.begin(), lista.end(), isBefore);
    std::sort_heap(lista.begin(), lista.end(), isBefore);
}

template <class T> void StampaArray(const std::vector<T>& array) {
    for (const T& element : array)
        if constexpr (std::is_convertible_v<T, const Referable*>) // which would also pass for a flag
            PlatformLog(LogLevel::Info, ReferenceText(element));
        else if constexpr (std::is_constructible_v<FormatValue, T>)
            PlatformLog(LogLevel::Info, Format("{0}", element));
        else
            PlatformLog(LogLevel::Info, FieldText(element));
}

inline float Somma(std::span<const float> array) { return std::accumulate(array.begin(), array.end(), 0.0f); }
inline int Somma(std::span<const int> array) { // wraps round
    return int(std::accumulate(array.begin(), array.end(), 0u));
}

inline int ContaTrue(const std::vector<bool>& array) {
    return int(std::count(array.begin(), array.end(), true));
}
inline int ContaFalse(const std::vector<bool>& array) { return int(array.size()) - ContaTrue(array); }
// Both hold for an empty list.
inline bool IsTrue(const std::vector<bool>& array) { return ContaFalse(array) == 0; }
inline bool IsArrayTrue(const std::vector<bool>& array) { return IsTrue(array); }
inline bool IsFalse(const std::vector<bool>& array) { return ContaTrue(array) == 0; }

// Each object's component, or none where it has none: GetComponentInArray<Disc>(pieces)
template <class T> std::vector<Ref<T>> GetComponentInArray(const std::vector<Ref<Object>>& arraySorgente) {
    std::vector<Ref<T>> components;
    for (const Ref<Object>& object : arraySorgente) components.push_back(object ? object->Get<T>() : nullptr);
    return components;
}
// Of the whole world, on inactive objects too.
template <class T> std::vector<T*> FindObjectsOfTypeAll() { return TheWorld().All<T>(Include::Inactive); }

} // namespace RastelFramework
