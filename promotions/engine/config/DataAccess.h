#pragma once
// Late-resolved values: seven ways in which a configuration lets the game choose a value for the player.
#include <cmath>

#include "promotions/engine/config/PromoVO.h"

namespace tessaron::promotionsystem {

// ==== Entries: a value, and the players who get it

class DataAccessEntryVO : public PromoVO {
public:
    Value value;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
    static bool Lists(const ValueList& texts, const std::string& text);
};

class ABTestVO : public DataAccessEntryVO {
public:
    ValueList groups;
    bool hasGroup(const std::string& group) const { return Lists(groups, group); }
};

class LanguageVO : public DataAccessEntryVO {
public:
    ValueList languages;
    bool hasLanguage(const std::string& language) const { return Lists(languages, language); }
};

class PlatformVO : public DataAccessEntryVO {
public:
    ValueList platforms;
    bool hasPlatform(const std::string& platform) const { return Lists(platforms, platform); }
};

class UserPropertiesVO : public DataAccessEntryVO {
public:
    ValueList properties;
    bool hasProperty(const std::string& property) const { return Lists(properties, property); }
};

class RangeVO : public PromoVO {
public:
    static constexpr const char* DEFAULT = "default";

    double inferior = NAN, superior = NAN;  // NaN: no bound
    bool excludeInferior = false, excludeSuperior = false;
    bool isDefault = false;  // it was written as the text "default"

    bool onRange(double number) const;

protected:
    void OnMapped(const Value& obj) override { isDefault = obj.Text() == DEFAULT; }
};

class NumberVO : public DataAccessEntryVO {
public:
    Objects<RangeVO> ranges;

    bool hasNumber(double number) const;
    bool isDefault() const;
};

class ReplacementVO : public PromoVO {
public:
    std::string replaceTag;
    Value replaceValue;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
};

// ==== The choices. The first four take the first entry that lists the host's answer, else the first with "default".

class DataAccessBaseVO : public PromoVO {
public:
    std::string type;
    virtual Value execute();
};

class DataAccessABTestVO : public DataAccessBaseVO {
public:
    static constexpr const char* TYPE = "JUSKPromoDataAccessABtest";
    Objects<ABTestVO> valueForGroup;
    std::string testId;
    Value execute() override;
};

class DataAccessLocalizationVO : public DataAccessBaseVO {
public:
    static constexpr const char* TYPE = "JUSKPromoDataAccessLocalization";
    Objects<LanguageVO> valueForLanguage;
    Value execute() override;
};

class DataAccessPlatformVO : public DataAccessBaseVO {
public:
    static constexpr const char* TYPE = "JUSKPromoDataAccessPlatform";
    Objects<PlatformVO> valueForPlatform;
    Value execute() override;
};

class DataAccessUserPropertyVO : public DataAccessBaseVO {
public:
    static constexpr const char* TYPE = "JUSKPromoDataAccessUserProperty";
    Objects<UserPropertiesVO> valueForProperty;
    std::string propertyType;
    std::optional<ValueMap> propertyInfo;
    Value execute() override;
};

// Takes the first entry with a range that contains the host's number.
class DataAccessNumberPropertyVO : public DataAccessBaseVO {
public:
    static constexpr const char* TYPE = "JUSKPromoDataAccessNumberProperty";
    Objects<NumberVO> valueForRange;
    std::string propertyType;
    Value execute() override;
};

// Reads a node of the indirect data (see DataAccessSolver).
class DataAccessIndirectVO : public DataAccessBaseVO {
public:
    static constexpr const char* TYPE = "JUSKPromoDataAccessIndirect";
    Value target;  // a name below "IndirectConfig", or a whole path
    Value execute() override;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
};

// Copies a record of the indirect data, and replaces the tags among its values.
class DataAccessIndirectTemplateVO : public DataAccessBaseVO {
public:
    static constexpr const char* TYPE = "JUSKPromoDataAccessIndirectTemplate";
    Value target;  // a name below "TemplateConfig", or a whole path
    Objects<ReplacementVO> replacements;
    Value execute() override;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
};

}  // namespace tessaron::promotionsystem
