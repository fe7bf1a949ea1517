#include "tests/protocol/Peer.h"

#include <google/protobuf/descriptor.pb.h>

#include <fstream>

using google::protobuf::DescriptorPool;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

const google::protobuf::FileDescriptor& Peer::Schema() {
    static DescriptorPool pool;
    static const google::protobuf::FileDescriptor* schema = [] {
        std::ifstream stream(DESCRIPTORS, std::ios::binary);
        google::protobuf::FileDescriptorSet files;
        files.ParseFromIstream(&stream);
        for (const auto& file : files.file()) pool.BuildFile(file);
        return pool.FindFileByName("vazizo.proto");
    }();
    return *schema;
}

std::unique_ptr<Message> Peer::Make(const std::string& message, int number) {
    std::unique_ptr<Message> record(factory_.GetPrototype(Schema().FindMessageTypeByName(message))->New());
    Fill(*record, number);
    return record;
}

void Peer::Fill(Message& message, int number) {
    made.insert(message.GetDescriptor()->name());
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor& field = *message.GetDescriptor()->field(i);
        bool wanted = field.is_required() || field.is_packed() || field.number() == number;
        // A `req` has a hundred payloads, of which a few are enough.
        if (wanted || random_.Range(0, message.GetDescriptor()->field_count() > 100 ? 30 : 2) == 0)
            for (int left = field.is_repeated() ? random_.Range(1, 4) : 1; left > 0; --left) FillField(message, field);
    }
}

void Peer::FillField(Message& message, const FieldDescriptor& field) {
    const auto& reflection = *message.GetReflection();
    auto set = [&](auto setOne, auto addOne, auto value) {
        if (field.is_repeated())
            (reflection.*addOne)(&message, &field, value);
        else
            (reflection.*setOne)(&message, &field, value);
    };
    using R = google::protobuf::Reflection;
    // Small and large numbers, negative ones where they fit, but no default.
    int64_t whole = static_cast<int64_t>(uint64_t{random_.Next()} << 32 | random_.Next()) >> random_.Range(0, 62) | 2;
    switch (field.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return set(&R::SetInt32, &R::AddInt32, static_cast<int32_t>(whole));
        case FieldDescriptor::CPPTYPE_UINT32:
            return set(&R::SetUInt32, &R::AddUInt32, static_cast<uint32_t>(whole));
        case FieldDescriptor::CPPTYPE_INT64:
            return set(&R::SetInt64, &R::AddInt64, whole);
        case FieldDescriptor::CPPTYPE_UINT64:
            return set(&R::SetUInt64, &R::AddUInt64, static_cast<uint64_t>(whole));
        case FieldDescriptor::CPPTYPE_BOOL:
            return set(&R::SetBool, &R::AddBool, field.is_optional() || whole % 4 == 2);
        case FieldDescriptor::CPPTYPE_DOUBLE:
            return set(&R::SetDouble, &R::AddDouble, static_cast<double>(whole) / 7);
        case FieldDescriptor::CPPTYPE_STRING:
            return set(&R::SetString, &R::AddString,
                       std::string(random_.Range(1, 40), static_cast<char>('a' + whole % 26)));
        case FieldDescriptor::CPPTYPE_MESSAGE:
            return Fill(field.is_repeated() ? *reflection.AddMessage(&message, &field)
                                            : *reflection.MutableMessage(&message, &field),
                        0);
        case FieldDescriptor::CPPTYPE_ENUM: {
            const auto& type = *field.enum_type();
            const auto* value = type.value(random_.Range(0, type.value_count()));
            bool isDefault = field.is_optional() && (value == field.default_value_enum() || value->number() == 0);
            if (!isDefault) reflection.SetEnum(&message, &field, value);
            return;
        }
        default:
            return;
    }
}
