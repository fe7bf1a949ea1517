#pragma once
// A peer that we did not write: protobuf itself, with the schema as its own compiler reads it.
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

    // A record with random values, of the kind on which both sides agree: required fields and packed lists are there,
    // and optional fields that are there differ from their defaults. The field of the number is among them.
    std::unique_ptr<google::protobuf::Message> Make(const std::string& message, int number);
    std::set<std::string> made;  // the messages that any record had in it

private:
    void Fill(google::protobuf::Message& message, int number);
    void FillField(google::protobuf::Message& message, const google::protobuf::FieldDescriptor& field);

    google::protobuf::DynamicMessageFactory factory_;
    engine::Random random_;
};
