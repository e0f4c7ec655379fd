// Counting, grouping and copying in a std::map or std::unordered_map.
#pragma once

#include "util/text/TextForms.h"

namespace Ostrevan::HalvexShared::DictExtensions {

// Whole numbers wrap around.
template <Dictionary D>
void Increment(D& dict, const typename D::key_type& key, typename D::mapped_type incAmount) {
    // Stores a value-initialised entry for a missing key, so counting starts at 0 without any
    // setup.
    auto& value = dict[key];
    // Signed overflow would be undefined, so whole numbers are added unsigned and converted back:
    // INT_MAX plus 1 gives INT_MIN.
    if constexpr (std::integral<typename D::mapped_type>)
        value = std::uint64_t(value) + std::uint64_t(incAmount);
    else
        value += incAmount;
}

// Even a lookup stores a new value under a missing key; the reference lets the caller fill it in
// place.
template <Dictionary D> auto& GetValueOrNew(D& dict, const typename D::key_type& key) { return dict[key]; }
template <Dictionary D>
void AddToListForKey(D& dict, const typename D::key_type& key, ElementOf<typename D::mapped_type> value) {
    dict[key].push_back(std::move(value));
}

template <Dictionary D> D Copy(const D& k) { return k; }
template <Dictionary D> D Copy(const D* k) { return Required(k, "dictionary"); }

template <Dictionary D> void AddAllFromDict(D& m, const D& other) {
    for (const auto& [key, value] : other) Increment(m, key, value);
}
template <Dictionary D> void SetAllFromDict(D& m, const D& other) {
    for (const auto& [key, value] : other) m.insert_or_assign(key, value);
}
// The std::type_identity_t stops deduction here, so a bare nullptr fits; null changes nothing.
template <Dictionary D> void SetAllFromDict(D& m, const std::type_identity_t<D>* other) {
    if (other) SetAllFromDict(m, *other);
}

std::string AsString(const Dictionary auto& d) { return Utils::DictAsString(d); }

} // namespace Ostrevan::HalvexShared::DictExtensions
