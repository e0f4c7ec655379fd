// Hands out shared records, and uses one again as soon as nobody else holds it, so that a finger allocates
// nothing. A record that hands itself to listeners gets its own shared pointer as `self_`.
#pragma once

#include <memory>
#include <vector>

template <class T> class Recycler {
public:
    template <class... Args> std::shared_ptr<T> Make(Args&&... args) {
        const std::shared_ptr<T>* record = nullptr;
        for (const std::shared_ptr<T>& old : records_)
            if (old.use_count() == 1) record = &old;
        if (record) {
            std::destroy_at(record->get());
            std::construct_at(record->get(), args...);
        } else {
            record = &records_.emplace_back(std::make_shared<T>(args...));
        }
        if constexpr (requires { (*record)->self_; }) (*record)->self_ = *record;
        return *record;
    }

private:
    std::vector<std::shared_ptr<T>> records_;
};
