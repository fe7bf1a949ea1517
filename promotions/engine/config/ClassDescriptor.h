#pragma once
// What the mapper knows of a class of value objects. ValueObject.h makes these.
#include <typeindex>

#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class PromoVO;

// The type of a field as its class declares it: "Int", "Array" of "String", a class path; no name for any other.
struct DeclaredType {
    std::string name;
    std::vector<DeclaredType> params;
};

// What the mapper can make of a declared type.
struct VOTypes {
    enum Tag { VT_Native, VT_Class, VT_Map, VT_Array, VT_DataAccess, VT_CoreDataAccess, VT_Unknown };

    Tag tag = VT_Unknown;
    std::string name;             // of a plain type, or the path of a class
    std::vector<VOTypes> params;  // the kinds of keys, values or elements

    const char* getTag() const;
};

// A configured value on its way into a field; the field's kind says which member holds it.
struct Converted {
    Value plain;
    std::shared_ptr<PromoVO> object;
    std::vector<Converted> elements;
};

struct FieldDescriptor {
    std::string name;
    DeclaredType type;
    void (*write)(PromoVO& owner, const Converted& value);  // an unsuitable value leaves the field alone
    Objects<PromoVO> (*objects)(const PromoVO& owner);      // those that the field holds
};

class ClassDescriptor {
public:
    using Fields = std::vector<FieldDescriptor>;
    using Factory = std::shared_ptr<PromoVO> (*)();

    // Registers itself, for the rest of the process.
    ClassDescriptor(std::type_index type, std::string path, std::type_index base, Factory factory,
                    Fields (*describe)());
    ClassDescriptor(const ClassDescriptor&) = delete;

    static const ClassDescriptor* Find(const std::string& path);  // or none
    static const ClassDescriptor& Of(std::type_index type);

    const std::string& Path() const { return path_; }
    const ClassDescriptor* Base() const;  // none for the root of all
    const Fields& OwnFields() const;
    const FieldDescriptor* Field(const std::string& name) const;    // its own or a base's, or none
    std::shared_ptr<PromoVO> Create() const { return factory_(); }  // with its defaults, not yet configured

private:
    std::string path_;
    std::type_index base_;
    Factory factory_;
    Fields (*describe_)();  // called late, when the classes that the fields name are registered too
    mutable std::optional<Fields> fields_;
};

}  // namespace tessaron::promotionsystem
