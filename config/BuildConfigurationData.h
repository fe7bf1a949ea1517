#pragma once
// One choice that a build makes among named values: the address of a server, the name of a file.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"

enum class BuildConfigurationPredefinedSet { NONE, EDITOR, DEVELOPMENT, TEST_CONFIG, TEST_BUNDLES, LIVE };

struct PredefinableString {
    std::string value;
    std::vector<BuildConfigurationPredefinedSet> useInPredefinedSets = {};  // where it is the default

    bool IsPredefinedFor(BuildConfigurationPredefinedSet predefinedSet) const;
};

// Every start chooses the default of the build's set again. What is chosen later, by name or as a value of one's own,
// holds until the end; the stored settings only tell what it was.
class BuildConfigurationData {
public:
    using Values = engine::OrderedMap<std::string, PredefinableString>;

    // Without an id or values it throws std::invalid_argument.
    BuildConfigurationData(std::string configDataId, Values defaultValues, BuildConfigurationPredefinedSet initialSet);

    void Initialize(BuildConfigurationPredefinedSet initialSet);  // its default there, else that of LIVE
    bool OverrideWithPredefinedSet(BuildConfigurationPredefinedSet predefinedSet);  // false: it has no default there
    const std::string& GetCurrentValue();
    std::string GetCurrentKey() const;  // empty while a value of one's own holds
    bool IsUsingCustomData() const { return useCustomData_; }
    bool SetKey(const std::string& key);  // false: there is no such name
    void SetCustomData(std::string customData);
    void PrepareCustomValue();  // to begin with the value in force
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
