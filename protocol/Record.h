#pragma once
// The common parts of the protocol's records. Each message of vazizo.proto is a plain struct with a header of its own,
// "protocol/<message>.h"; "protocol/forward.h" declares them all.
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "protocol/forward.h"

namespace vazizo {

template <class T>
T* CopyRecord(const T& record);
template <class T>
void DeleteRecord(T* record);

// A nested record, or none. Copies are deep. The nested type may be incomplete where its fields aren't used.
template <class T>
class Nested {
public:
    Nested() = default;
    template <std::same_as<T> Value>
    Nested(Value value) : record_(new T(std::move(value))) {}
    Nested(const Nested& other) : record_(other.record_ ? CopyRecord(*other.record_) : nullptr) {}
    Nested(Nested&& other) noexcept : record_(std::exchange(other.record_, nullptr)) {}
    ~Nested() { Clear(); }
    Nested& operator=(Nested other) noexcept {
        std::swap(record_, other.record_);
        return *this;
    }

    explicit operator bool() const { return record_ != nullptr; }
    T& operator*() { return *record_; }
    const T& operator*() const { return *record_; }
    T* operator->() { return record_; }
    const T* operator->() const { return record_; }

    // Returns the record, and creates it with its defaults if there is none.
    T& Make() {
        if (!record_) record_ = new T;
        return *record_;
    }
    void Clear() {
        if (record_) DeleteRecord(std::exchange(record_, nullptr));
    }

private:
    T* record_ = nullptr;
};

// Raw fields that the schema doesn't know. They are kept when read, and written again after the known ones.
using UnknownFields = Nested<std::string>;

template <class T>
concept Record = requires(T record) {
    { record.extensionObject } -> std::same_as<UnknownFields&>;
};

// The record's fields that differ from their defaults, for logs and tests. Credentials show as "***".
template <Record T>
std::string ToText(const T& record);

}  // namespace vazizo
