#include "promotions/engine/config/Utils.h"

#include "core/collections/DictionaryExtensions.h"
#include "engine/base/Text.h"
#include "promotions/engine/config/PropertyList.h"
#include "promotions/engine/triggers/WaitForTimeBaseTrigger.h"

namespace tessaron::promotionsystem {

std::optional<ValueList> Utils::convertPlist(std::string_view data) {
    Value root = PropertyList::Read(data);
    if (root.IsNull()) return std::nullopt;
    if (!root.IsList()) throw PromoError("The root of the configuration is not a list");
    return root.List();
}

bool Utils::isTimeTrigger(const TriggerEventVO* trigger) {
    return dynamic_cast<const WaitForTimeBaseTrigger*>(trigger);
}

std::string Utils::textOf(const Value& value) {
    if (value.IsNull() || value.IsText()) return value.Text();
    return value.Kind() == engine::JsonKind::Double ? engine::ToText(value.Number()) : value.WriteCompact();
}

TextList Utils::textsOf(const ValueList& values) {
    TextList texts;
    for (const Value& value : values) texts.push_back(textOf(value));
    return texts;
}

std::string PSDebug::genSpaces(int depth) {
    std::string spaces;
    for (int i = 0; i < depth; ++i) spaces += "|    ";
    return spaces;
}

std::string TypeBuilder::getFullClassName(const TextList& package, const std::string& name) {
    std::string path;
    for (const std::string& part : package) path += part + ".";
    return path + name;
}

void TypeBuilder::addFieldDeclaration(const std::string& className, const std::string& fieldName,
                                      std::string fieldType) {
    classCache[className][fieldName] = std::move(fieldType);
}

std::string TypeBuilder::getDeclaredTypeOfField(const std::string& className, const std::string& field) {
    return DictionaryExtensions::GetElement(classCache, className, field);
}

}  // namespace tessaron::promotionsystem
