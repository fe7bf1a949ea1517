#pragma once
// A setting of the build, chosen from named values: for example the address of a server, or the name of a file.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"

enum class BuildConfigurationPredefinedSet { NONE, EDITOR, DEVELOPMENT, TEST_CONFIG, TEST_BUNDLES, LIVE };

struct PredefinableString {
    std::string value;
    std::vector<BuildConfigurationPredefinedSet> useInPredefinedSets = {};  // sets in which this is the default

    bool IsPredefinedFor(BuildConfigurationPredefinedSet predefinedSet) const;
};

// Each start selects the default of the build's set. A value that is selected later, by name or as a custom text, is
// used until the game ends. The settings store the selection, but it isn't read back.
class BuildConfigurationData {
public:
    using Values = engine::OrderedMap<std::string, PredefinableString>;

    // Without an id or values it throws std::invalid_argument.
    BuildConfigurationData(std::string configDataId, Values defaultValues, BuildConfigurationPredefinedSet initialSet);

    void Initialize(BuildConfigurationPredefinedSet initialSet);  // selects the default of this set, or else of LIVE
    bool OverrideWithPredefinedSet(BuildConfigurationPredefinedSet predefinedSet);  // false if it has no default
    const std::string& GetCurrentValue();
    std::string GetCurrentKey() const;  // empty while a custom value is used
    bool IsUsingCustomData() const { return useCustomData_; }
    bool SetKey(const std::string& key);  // false if the name is unknown
    void SetCustomData(std::string customData);
    void PrepareCustomValue();  // if the custom value is empty, copies the current one into it
    const std::string& GetCustomValue() const { return customData_; }
    std::string GetDataValue(std::string_view key) const;
    std::vector<std::string> GetAllPossibileKeys() const;
    void RefreshValue();
    void SavePrefs() const;
    std::string LogValueState() const;

private:
    std::string id_;
    Values dataValues_;
    std::string currentKey_, currentValue_;
    bool useCustomData_ = false;
    std::string customData_;
};
