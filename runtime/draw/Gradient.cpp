/*
 * Finds a colour from the keys around a time, and reads those keys from the notations that content
 * may use. The lookup takes the first key that is not before the time, so keys must ascend;
 * reading keeps them in the order written.
 */
#include "runtime/draw/Gradient.h"

#include <algorithm>

Color Gradient::At(float time) const {
    const auto next =
        std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return time <= key.time; });
    if (next == keys.end()) return Last();
    if (bands || next == keys.begin()) return next->color;
    const Key& before = *std::prev(next);
    // `before` lies strictly earlier than `time`, and `next` does not, so the divisor is above
    // zero even where two keys share a time. Such a pair makes a hard step.
    return Lerp(before.color, next->color, (time - before.time) / (next->time - before.time));
}

// [1, 0.5, 0] is one colour, not three.
static bool BeginsWithNumber(const Node& list) {
    const Node& first = list.items[0];
    return first.IsText() && first.text.find_first_not_of("0123456789.") == std::string::npos;
}

void FieldCodec<Gradient>::Read(Gradient& value, const Node& node, ContentReader& reader) {
    const Node* list = node.Find("bands");
    value.bands = list;
    if (!list) list = &node;
    if (!list->IsList() || list->items.empty() || BeginsWithNumber(*list)) {
        value.keys.resize(1);
        value.keys[0].time = 0;
        return KindOf<Color>().read(&value.keys[0].color, *list, reader);
    }
    value.keys.clear();
    const float count = float(list->items.size());
    for (const Node& item : list->items) {
        Gradient::Key key;
        // Three colours get the times 0, 0.5 and 1, or as bands 1/3, 2/3 and 1. A pair replaces
        // this with its own time.
        const float place = float(value.keys.size());
        // A band ends where the next begins.
        key.time = value.bands ? (place + 1) / count : count > 1 ? place / (count - 1) : 0;
        const bool pair = item.IsList() && item.items.size() == 2;
        if (pair) KindOf<float>().read(&key.time, item.items[0], reader);
        KindOf<Color>().read(&key.color, pair ? item.items[1] : item, reader);
        value.keys.push_back(key);
    }
}

void FieldCodec<Gradient>::Hash(const Gradient& value, StateHash& hash) {
    for (const Gradient::Key& key : value.keys) hash.Add(&key, sizeof key);
}
