#include "promotions/engine/config/ClassDescriptor.h"

#include <unordered_map>

namespace tessaron::promotionsystem {

template <class Key>
static std::unordered_map<Key, const ClassDescriptor*>& ClassesBy() {
    static std::unordered_map<Key, const ClassDescriptor*> classes;
    return classes;
}

const char* VOTypes::getTag() const {
    static constexpr const char* kTags[] = {"VT_Native",     "VT_Class",          "VT_Map",    "VT_Array",
                                            "VT_DataAccess", "VT_CoreDataAccess", "VT_Unknown"};
    return kTags[tag];
}

ClassDescriptor::ClassDescriptor(std::type_index type, std::string path, std::type_index base, Factory factory,
                                 Fields (*describe)())
    : path_(std::move(path)), base_(base), factory_(factory), describe_(describe) {
    ClassesBy<std::type_index>()[type] = this;
    ClassesBy<std::string>()[path_] = this;
}

const ClassDescriptor* ClassDescriptor::Find(const std::string& path) {
    auto found = ClassesBy<std::string>().find(path);
    return found == ClassesBy<std::string>().end() ? nullptr : found->second;
}

const ClassDescriptor& ClassDescriptor::Of(std::type_index type) {
    return *ClassesBy<std::type_index>().at(type);
}

const ClassDescriptor* ClassDescriptor::Base() const {
    return base_ == typeid(void) ? nullptr : &Of(base_);
}

const ClassDescriptor::Fields& ClassDescriptor::OwnFields() const {
    if (!fields_) fields_ = describe_();
    return *fields_;
}

const FieldDescriptor* ClassDescriptor::Field(const std::string& name) const {
    for (const FieldDescriptor& field : OwnFields())
        if (field.name == name) return &field;
    const ClassDescriptor* base = Base();
    return base ? base->Field(name) : nullptr;
}

}  // namespace tessaron::promotionsystem
