#pragma once

#include "util/checks/LibraryError.h"

#include <concepts>
#include <exception>
#include <typeinfo>

namespace Ostrevan::HalvexShared::Functional {

// A value or an error.
template <class T> class Result {
public:
    Result(T value) : value_(std::move(value)) {}
    Result(std::exception_ptr error) : error_(std::move(error)) {}
    template <std::derived_from<std::exception> E> Result(const E& error) {
        // Of what was caught by its base, a copy would keep neither the kind nor the message.
        if (typeid(error) != typeid(E)) error_ = std::current_exception();
        if (!error_) error_ = std::make_exception_ptr(error);
    }

    bool IsError() const { return error_ != nullptr; }
    bool IsSuccess() const { return !IsError(); }
    operator T() const {
        if (IsError()) throw LibraryError(ErrorKind::InvalidOperation, "Cannot access value on error result");
        return value_;
    }
    std::exception_ptr Error() const {
        if (IsSuccess())
            throw LibraryError(ErrorKind::InvalidOperation, "Cannot access error on success result");
        return error_;
    }
    auto Match(auto&& success, auto&& failure) const {
        return IsSuccess() ? success(value_) : failure(error_);
    }

private:
    T value_{};
    std::exception_ptr error_;
};

} // namespace Ostrevan::HalvexShared::Functional
