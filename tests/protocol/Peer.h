#pragma once
// An independent implementation to compare with: protobuf itself, with the schema as its own compiler reads it.
#include <google/protobuf/descriptor.h>
#include <google/protobuf/dynamic_message.h>

#include <memory>
#include <set>
#include <string>

#include "engine/base/Random.h"

class Peer {
public:
    static const google::protobuf::FileDescriptor& Schema();

    explicit Peer(uint64_t seed) : random_(seed) {}

    // Makes a record with random values that both implementations encode alike: it has all required fields and packed
    // lists, and its optional fields differ from their defaults. The field with `number` is always set.
    std::unique_ptr<google::protobuf::Message> Make(const std::string& message, int number);
    std::set<std::string> made;  // names of all messages that occurred in the records

private:
    void Fill(google::protobuf::Message& message, int number);
    void FillField(google::protobuf::Message& message, const google::protobuf::FieldDescriptor& field);

    google::protobuf::DynamicMessageFactory factory_;
    engine::Random random_;
};
