#include "promotions/engine/config/DataAccess.h"

#include <algorithm>

#include "promotions/engine/config/DataAccessSolver.h"
#include "promotions/engine/config/PromotionDataAccessManager.h"
#include "promotions/engine/config/Utils.h"
#include "promotions/engine/config/ValueObject.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kDataAccessPackage, DataAccessEntryVO, PromoVO);
VALUE_OBJECT(kDataAccessPackage, ABTestVO, DataAccessEntryVO, groups);
VALUE_OBJECT(kDataAccessPackage, LanguageVO, DataAccessEntryVO, languages);
VALUE_OBJECT(kDataAccessPackage, PlatformVO, DataAccessEntryVO, platforms);
VALUE_OBJECT(kDataAccessPackage, UserPropertiesVO, DataAccessEntryVO, properties);
VALUE_OBJECT(kDataAccessPackage, NumberVO, DataAccessEntryVO, ranges);
VALUE_OBJECT(kDataAccessPackage, RangeVO, PromoVO, inferior, superior, excludeInferior, excludeSuperior);
VALUE_OBJECT(kDataAccessPackage, ReplacementVO, PromoVO, replaceTag);
VALUE_OBJECT(kDataAccessPackage, DataAccessBaseVO, PromoVO, type);
VALUE_OBJECT(kDataAccessPackage, DataAccessABTestVO, DataAccessBaseVO, valueForGroup, testId);
VALUE_OBJECT(kDataAccessPackage, DataAccessLocalizationVO, DataAccessBaseVO, valueForLanguage);
VALUE_OBJECT(kDataAccessPackage, DataAccessPlatformVO, DataAccessBaseVO, valueForPlatform);
VALUE_OBJECT(kDataAccessPackage, DataAccessUserPropertyVO, DataAccessBaseVO, valueForProperty, propertyType,
             propertyInfo);
VALUE_OBJECT(kDataAccessPackage, DataAccessNumberPropertyVO, DataAccessBaseVO, valueForRange, propertyType);
VALUE_OBJECT(kDataAccessPackage, DataAccessIndirectVO, DataAccessBaseVO);
VALUE_OBJECT(kDataAccessPackage, DataAccessIndirectTemplateVO, DataAccessBaseVO, replacements);

// ==== Entries

bool DataAccessEntryVO::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    return KeepAsItIs("value", value, fieldName, fieldValue);
}

bool DataAccessEntryVO::Lists(const ValueList& texts, const std::string& text) {
    return std::ranges::any_of(texts, [&](const Value& each) { return each.IsText() && each.Text() == text; });
}

bool RangeVO::onRange(double number) const {
    bool above = Utils::isNaN(inferior) || (excludeInferior ? number > inferior : number >= inferior);
    bool below = Utils::isNaN(superior) || (excludeSuperior ? number < superior : number <= superior);
    return above && below;
}

bool NumberVO::hasNumber(double number) const {
    return std::ranges::any_of(ranges, [&](const auto& range) { return range->onRange(number); });
}

bool NumberVO::isDefault() const {
    return std::ranges::any_of(ranges, &RangeVO::isDefault);
}

bool ReplacementVO::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    return KeepAsItIs("replaceValue", replaceValue, fieldName, fieldValue);
}

// ==== Choices

static Value ValueOf(DataAccessEntryVO& chosen) {
    chosen.resolve();
    return chosen.value;
}

template <class Entry>
static Value Choose(const Objects<Entry>& entries, bool (Entry::*lists)(const std::string&) const,
                    const std::string& answer) {
    for (const std::string& text : {answer, std::string(PromotionDataAccessManager::PROMOTION_DATA_ACCESS_DEFAULT)})
        for (const auto& entry : entries)
            if (((*entry).*lists)(text)) return ValueOf(*entry);
    return {};
}

static Value NodeAt(const Value& target, const char* folder) {
    if (target.IsText()) return DataAccessSolver::getIndirectDataForKey({folder, target.Text()});
    return target.IsList() ? DataAccessSolver::getIndirectDataForKey(Utils::textsOf(target.List())) : Value();
}

Value DataAccessBaseVO::execute() {
    throw PromoError("DataAccessBaseVO:This method should be overrided: " + type);
}

Value DataAccessABTestVO::execute() {
    return Choose(valueForGroup, &ABTestVO::hasGroup, PromotionDataAccessManager::getGroupForTest(testId));
}

Value DataAccessLocalizationVO::execute() {
    return Choose(valueForLanguage, &LanguageVO::hasLanguage, PromotionDataAccessManager::getClientLanguage());
}

Value DataAccessPlatformVO::execute() {
    return Choose(valueForPlatform, &PlatformVO::hasPlatform, PromotionDataAccessManager::currentPlatformType());
}

Value DataAccessUserPropertyVO::execute() {
    const ValueMap* info = propertyInfo ? &*propertyInfo : nullptr;
    return Choose(valueForProperty, &UserPropertiesVO::hasProperty,
                  PromotionDataAccessManager::getPropertyType(propertyType, info));
}

Value DataAccessNumberPropertyVO::execute() {
    double number = PromotionDataAccessManager::getNumberPropertyType(propertyType);
    for (const auto& entry : valueForRange)
        if (entry->hasNumber(Utils::isNaN(number) ? 0 : number)) return ValueOf(*entry);
    return {};
}

bool DataAccessIndirectVO::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    return KeepAsItIs("target", target, fieldName, fieldValue);
}

Value DataAccessIndirectVO::execute() {
    return NodeAt(target, "IndirectConfig");
}

bool DataAccessIndirectTemplateVO::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    return KeepAsItIs("target", target, fieldName, fieldValue);
}

Value DataAccessIndirectTemplateVO::execute() {
    Value node = NodeAt(target, "TemplateConfig");
    if (!node.IsObject()) return node;
    ValueMap filled = node.Object();
    for (const auto& replacement : replacements) {
        replacement->resolve();
        for (auto& [key, value] : filled)
            if (value == Value(replacement->replaceTag)) value = replacement->replaceValue;
    }
    return filled;
}

}  // namespace tessaron::promotionsystem
