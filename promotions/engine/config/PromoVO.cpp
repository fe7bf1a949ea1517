#include "promotions/engine/config/PromoVO.h"

#include <unordered_map>

#include "promotions/engine/config/DataAccess.h"
#include "promotions/engine/config/DataAccessSolver.h"
#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/PromoSystemMain.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT("tessaron.core", PromoVO, void, dataAccess);

// ==== The tables of fields

static std::unordered_map<std::string, PromoVO::FieldTable> classCache;

const PromoVO::FieldTable* PromoVO::getClassFields(const std::string& className) {
    auto found = classCache.find(className);
    return found == classCache.end() ? nullptr : &found->second;
}

bool PromoVO::classHasField(const std::string& className, const std::string& fieldName) {
    const FieldTable* fields = getClassFields(className);
    return fields && fields->contains(fieldName);
}

VOTypes PromoVO::getDeclaredTypeOfField(const std::string& className, const std::string& field) {
    return classHasField(className, field) ? *getClassFields(className)->Find(field) : VOTypes();
}

void PromoVO::addFieldDeclaration(const std::string& className, const std::string& fieldName, VOTypes fieldType) {
    classCache[className].Set(fieldName, std::move(fieldType));
}

void PromoVO::loadFieldInfo(const std::string& className, const ClassDescriptor& classObj, bool rootCall) {
    if (rootCall && getClassFields(className)) return;
    for (const FieldDescriptor& field : classObj.OwnFields())
        addFieldDeclaration(className, field.name, parseRTTIFields(field.type));
    if (const ClassDescriptor* base = classObj.Base()) loadFieldInfo(className, *base);
}

VOTypes PromoVO::parseFieldType(const std::string& name, const std::vector<DeclaredType>& params) {
    auto param = [&](size_t i) { return i < params.size() ? parseRTTIFields(params[i]) : VOTypes(); };
    if (name == "Array") return {VOTypes::VT_Array, "", {param(0)}};
    if (name == "Map") return {VOTypes::VT_Map, "", {param(0), param(1)}};
    if (name == std::string(kModelPackage) + ".DataAccess") return {VOTypes::VT_DataAccess, "", {param(0)}};
    if (name == std::string(kModelPackage) + ".CoreDataAccess") return {VOTypes::VT_CoreDataAccess, "", {param(0)}};
    bool plain = name == "Int" || name == "Float" || name == "Bool" || name == "String" || name == "Date";
    return {plain ? VOTypes::VT_Native : VOTypes::VT_Class, name};
}

VOTypes PromoVO::parseRTTIFields(const DeclaredType& type) {
    return type.name.empty() ? VOTypes() : parseFieldType(type.name, type.params);
}

const ClassDescriptor* PromoVO::resolveVOType(const VOTypes& type) {
    return type.tag == VOTypes::VT_Class ? ClassDescriptor::Find(type.name) : nullptr;
}

// ==== Mapping

void PromoVO::Construct(IPromotionSystemBase* promoSystem, const Value& obj) {
    promoSystem_ = promoSystem;
    loadFieldInfo(getClassName(), Descriptor(), /*rootCall=*/true);
    setValues(obj);
    OnMapped(obj);
}

void PromoVO::setValues(const Value& obj) {
    if (isDataAccess(obj)) {
        dataAccess = DataAccessSolver::getDataAccess(obj["dataAccess"]);
        return;
    }
    for (const auto& [key, value] : PropertyList::Record(obj)) {
        if (key.ends_with('_') || handleDataAccessFields(key, value) || handleSpecialTypes(key, value)) continue;
        if (key != "dataAccess" && classHasField(getClassName(), key)) initializeField(getClassName(), key, value);
    }
}

void PromoVO::initializeField(const std::string& className, const std::string& fieldName, const Value& fieldValue,
                              bool avoidAllocations) {
    const FieldDescriptor* field = Descriptor().Field(fieldName);
    if (!field) return;
    VOTypes type = getDeclaredTypeOfField(className, fieldName);
    if (avoidAllocations && resolveVOType(type)) {
        if (Objects<PromoVO> held = field->objects(*this); !held.empty()) return held.front()->setValues(fieldValue);
    }
    field->write(*this, _parse(type, fieldValue));
}

Converted PromoVO::_parse(const VOTypes& type, const Value& v) const {
    switch (type.tag) {
        case VOTypes::VT_Native:
            return {.plain = v};
        case VOTypes::VT_Class:
            return {.object = _parseClass(type.name, v)};
        case VOTypes::VT_Array:
            return {.elements = _parseArray(type.params[0], v)};
        case VOTypes::VT_Map:
            return {.plain = _parseMap(v)};
        default:
            return {};
    }
}

std::shared_ptr<PromoVO> PromoVO::_parseClass(const std::string& name, const Value& v) const {
    const ClassDescriptor* descriptor = ClassDescriptor::Find(name);
    if (!descriptor) return nullptr;
    try {
        std::shared_ptr<PromoVO> object = descriptor->Create();
        object->Construct(promoSystem_, v);
        return object;
    } catch (const PromoError& failure) {
        PromoSystemMain::warn("Left out a " + name.substr(name.rfind('.') + 1) + ": " + failure.what());
        return nullptr;
    }
}

std::vector<Converted> PromoVO::_parseArray(const VOTypes& valueType, const Value& arrayValue) const {
    std::vector<Converted> elements;
    for (const Value& element : arrayValue.List()) elements.push_back(_parse(valueType, element));
    return elements;
}

ValueMap PromoVO::_parseMap(const Value& mapValue) {
    return isDataAccess(mapValue) ? ValueMap() : PropertyList::Record(mapValue);
}

// ==== Late-resolved values

bool PromoVO::isDataAccess(const Value& field) {
    return DataAccessSolver::isDataAccess(field);
}

bool PromoVO::handleDataAccessFields(const std::string& fieldName, const Value& fieldData) {
    if (!isDataAccess(fieldData)) return false;
    dataAccessList_.Set(fieldName, DataAccessSolver::getDataAccess(fieldData["dataAccess"]));
    return true;
}

void PromoVO::resolve(bool recursive, int depth) {
    if (dataAccess) setValues(DataAccessSolver::solve(dataAccess));
    for (size_t i = 0; i < dataAccessList_.size(); ++i) resolveField(dataAccessList_.At(i).first);
    if (!recursive) return;

    for (const ClassDescriptor* level = &Descriptor(); level->Base(); level = level->Base()) {
        for (const FieldDescriptor& field : level->OwnFields()) {
            if (!field.objects) continue;
            for (const auto& nested : field.objects(*this)) nested->resolve(true, depth + 1);
        }
    }
}

void PromoVO::resolveField(const std::string& fieldName) {
    const auto* source = dataAccessList_.Find(fieldName);
    if (!source) return;
    Value value = DataAccessSolver::solve(*source);
    if (!handleSpecialTypes(fieldName, value))
        initializeField(getClassName(), fieldName, value, /*avoidAllocations=*/true);
}

}  // namespace tessaron::promotionsystem
