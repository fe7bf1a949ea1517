#pragma once
#include "promotions/engine/config/ClassDescriptor.h"

namespace tessaron::promotionsystem {

class DataAccessBaseVO;
class IPromotionSystemBase;

// A value object: an object that is built from a record of the configuration. Each key sets the field of that name.
// Unknown keys, keys that end in "_" and unsuitable values are ignored. A value that is a record with the key
// "dataAccess" is late-resolved: it is chosen for the player at each resolve().
class PromoVO {
public:
    using FieldTable = ByName<VOTypes>;

    template <class T>
    static std::shared_ptr<T> Make(IPromotionSystemBase* promoSystem, const Value& obj = {}) {
        auto object = std::make_shared<T>();
        object->Construct(promoSystem, obj);
        return object;
    }
    virtual ~PromoVO() = default;

    std::shared_ptr<DataAccessBaseVO> dataAccess;  // when the whole record is late-resolved

    void setValues(const Value& obj);
    void initializeField(const std::string& className, const std::string& fieldName, const Value& fieldValue,
                         bool avoidAllocations = false);  // true: updates a nested object in place
    virtual void resolve(bool recursive = false, int depth = 0);
    void resolveField(const std::string& fieldName);
    static bool isDataAccess(const Value& field);
    bool handleDataAccessFields(const std::string& fieldName, const Value& fieldData);

    const std::string& getClassName() const { return Descriptor().Path(); }
    const FieldTable* getFields() const { return getClassFields(getClassName()); }
    bool hasField(const std::string& fieldToFind) const { return Descriptor().Field(fieldToFind); }

    // The field tables, with inherited fields. A class has one as soon as its first object is created.
    static const FieldTable* getClassFields(const std::string& className);  // or nullptr
    static bool classHasField(const std::string& className, const std::string& fieldName);
    static VOTypes getDeclaredTypeOfField(const std::string& className, const std::string& field);
    static void addFieldDeclaration(const std::string& className, const std::string& fieldName, VOTypes fieldType);
    static void loadFieldInfo(const std::string& className, const ClassDescriptor& classObj, bool rootCall = false);
    static VOTypes parseFieldType(const std::string& name, const std::vector<DeclaredType>& params);
    static VOTypes parseRTTIFields(const DeclaredType& type);
    static const ClassDescriptor* resolveVOType(const VOTypes& type);  // nullptr if it isn't a class
    static bool isDataAccessClass(const VOTypes& type) { return type.tag == VOTypes::VT_DataAccess; }
    static bool isVT_Array(const VOTypes& type) { return type.tag == VOTypes::VT_Array; }

protected:
    // Overridden by classes that convert some values themselves; returns true for the keys of these values.
    virtual bool handleSpecialTypes(const std::string& /*fieldName*/, const Value& /*fieldValue*/) { return false; }
    virtual void OnMapped(const Value& /*obj*/) {}  // the last step of its construction; may throw

    IPromotionSystemBase* promoSystem_ = nullptr;

private:
    void Construct(IPromotionSystemBase* promoSystem, const Value& obj);
    const ClassDescriptor& Descriptor() const { return ClassDescriptor::Of(typeid(*this)); }
    Converted _parse(const VOTypes& type, const Value& v) const;
    std::shared_ptr<PromoVO> _parseClass(const std::string& name, const Value& v) const;
    std::vector<Converted> _parseArray(const VOTypes& valueType, const Value& arrayValue) const;
    static ValueMap _parseMap(const Value& mapValue);

    ByName<std::shared_ptr<DataAccessBaseVO>> dataAccessList_;  // by key
};

}  // namespace tessaron::promotionsystem
