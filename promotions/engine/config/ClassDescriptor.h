#pragma once
// What the mapper (PromoVO) knows about a class of value objects. VALUE_OBJECT creates one for each class.
#include <typeindex>

#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class PromoVO;

// The type of a field as its class declares it: "Int", "Array" of "String", a class path; no name for any other.
struct DeclaredType {
    std::string name;
    std::vector<DeclaredType> params;
};

// How the mapper treats a declared type.
struct VOTypes {
    enum Tag { VT_Native, VT_Class, VT_Map, VT_Array, VT_DataAccess, VT_CoreDataAccess, VT_Unknown };

    Tag tag = VT_Unknown;
    std::string name;             // of a plain type, or the path of a class
    std::vector<VOTypes> params;  // the kinds of keys, values or elements

    const char* getTag() const;
};

// A configured value, converted for a field. Which member is used depends on the field's type.
struct Converted {
    Value plain;
    std::shared_ptr<PromoVO> object;
    std::vector<Converted> elements;
};

struct FieldDescriptor {
    std::string name;
    DeclaredType type;
    void (*write)(PromoVO& owner, const Converted& value);  // an unsuitable value doesn't change the field
    Objects<PromoVO> (*objects)(const PromoVO& owner);      // the objects in the field
};

class ClassDescriptor {
public:
    using Fields = std::vector<FieldDescriptor>;
    using Factory = std::shared_ptr<PromoVO> (*)();

    // Registers itself, for the rest of the process.
    ClassDescriptor(std::type_index type, std::string path, std::type_index base, Factory factory,
                    Fields (*describe)());
    ClassDescriptor(const ClassDescriptor&) = delete;

    static const ClassDescriptor* Find(const std::string& path);  // or nullptr
    static const ClassDescriptor& Of(std::type_index type);

    const std::string& Path() const { return path_; }
    const ClassDescriptor* Base() const;  // nullptr for the root class
    const Fields& OwnFields() const;
    const FieldDescriptor* Field(const std::string& name) const;    // its own or a base's, or nullptr
    std::shared_ptr<PromoVO> Create() const { return factory_(); }  // with its defaults, not yet configured

private:
    std::string path_;
    std::type_index base_;
    Factory factory_;
    Fields (*describe_)();  // called at the first use, when the classes of the fields are registered too
    mutable std::optional<Fields> fields_;
};

}  // namespace tessaron::promotionsystem
