// Any sequence as a collection that knows its size. An untyped collection is one of std::any.
#pragma once

#include "util/checks/LibraryError.h"
#include "util/collections/Sequence.h"

#include <any>

namespace Ostrevan::HalvexShared::CollectionHelpers {

// A view of a collection that has a Count() but no size().
template <class Collection> class CollectionWrapper {
public:
    explicit CollectionWrapper(const Collection* collection)
        : collection_(&Required(collection, "collection")) {}

    int Count() const { return collection_->Count(); }
    std::size_t size() const { return Count(); }
    auto begin() const { return collection_->begin(); }
    auto end() const { return collection_->end(); }

private:
    const Collection* collection_;
};

// A view of an untyped collection as one of T. The step that meets anything else throws.
template <class T, class Collection = std::vector<std::any>> class NongenericCollectionWrapper {
public:
    explicit NongenericCollectionWrapper(const Collection* collection)
        : collection_(&Required(collection, "collection")) {}

    int Count() const { return CountOf(*collection_); }
    std::size_t size() const { return Count(); }
    const Collection& Untyped() const { return *collection_; }
    auto begin() const {
        return typename Lazy<T>::Iterator([cursor = Cursor(*collection_)]() mutable -> std::optional<T> {
            const std::optional<std::any> element = cursor.Next();
            if (!element) return std::nullopt;
            if (const T* typed = std::any_cast<T>(&*element)) return *typed;
            throw LibraryError(ErrorKind::InvalidCast, "An element is of another type.");
        });
    }
    std::default_sentinel_t end() const { return {}; }

private:
    const Collection* collection_;
};

// The source itself or a view of it; a list of its elements only where it can't count them otherwise.
template <class T, class Source> decltype(auto) ReifyCollection(const Source& source) {
    if constexpr (Nullable<Source>)
        return ReifyCollection<T>(Required(source, "source"));
    else if constexpr (std::same_as<ElementOf<const Source>, std::any> && !std::same_as<T, std::any>)
        return NongenericCollectionWrapper<T, Source>(&source);
    else if constexpr (std::ranges::sized_range<const Source>)
        return source;
    else if constexpr (requires { source.Count(); })
        return CollectionWrapper(&source);
    else
        return ToList(source);
}

} // namespace Ostrevan::HalvexShared::CollectionHelpers
