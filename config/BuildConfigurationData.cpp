#include "config/BuildConfigurationData.h"

#include <algorithm>
#include <stdexcept>

#include "engine/storage/Settings.h"

bool PredefinableString::IsPredefinedFor(BuildConfigurationPredefinedSet predefinedSet) const {
    return std::count(useInPredefinedSets.begin(), useInPredefinedSets.end(), predefinedSet) > 0;
}

BuildConfigurationData::BuildConfigurationData(std::string configDataId, Values defaultValues,
                                               BuildConfigurationPredefinedSet initialSet)
    : id_(std::move(configDataId)), dataValues_(std::move(defaultValues)) {
    if (id_.empty() || dataValues_.empty())
        throw std::invalid_argument("BuildConfigurationData initialized with null or invalid arguments!");
    Initialize(initialSet);
}

void BuildConfigurationData::Initialize(BuildConfigurationPredefinedSet initialSet) {
    if (!OverrideWithPredefinedSet(initialSet)) OverrideWithPredefinedSet(BuildConfigurationPredefinedSet::LIVE);
    RefreshValue();
    SavePrefs();
}

bool BuildConfigurationData::OverrideWithPredefinedSet(BuildConfigurationPredefinedSet predefinedSet) {
    for (const auto& [key, alternative] : dataValues_) {
        if (!alternative.IsPredefinedFor(predefinedSet)) continue;
        currentKey_ = key;
        currentValue_ = customData_ = alternative.value;
        useCustomData_ = false;
        SavePrefs();
        return true;
    }
    return false;
}

const std::string& BuildConfigurationData::GetCurrentValue() {
    if (currentValue_.empty()) RefreshValue();
    return currentValue_;
}

std::string BuildConfigurationData::GetCurrentKey() const {
    return useCustomData_ ? "" : currentKey_;
}

bool BuildConfigurationData::SetKey(const std::string& key) {
    if (!dataValues_.contains(key)) return false;
    if (key == currentKey_ && !useCustomData_) return true;
    useCustomData_ = false;
    currentKey_ = key;
    RefreshValue();
    SavePrefs();
    return true;
}

void BuildConfigurationData::SetCustomData(std::string customData) {
    useCustomData_ = true;
    customData_ = std::move(customData);
    RefreshValue();
    SavePrefs();
}

void BuildConfigurationData::PrepareCustomValue() {
    if (!useCustomData_ && customData_.empty()) customData_ = currentValue_;
}

std::string BuildConfigurationData::GetDataValue(std::string_view key) const {
    const PredefinableString* alternative = dataValues_.Find(key);
    return alternative ? alternative->value : "";
}

std::vector<std::string> BuildConfigurationData::GetAllPossibileKeys() const {
    std::vector<std::string> keys;
    for (const auto& [key, alternative] : dataValues_) keys.push_back(key);
    return keys;
}

void BuildConfigurationData::RefreshValue() {
    if (useCustomData_)
        currentValue_ = customData_;
    else if (const PredefinableString* chosen = dataValues_.Find(currentKey_))
        currentValue_ = chosen->value;
}

void BuildConfigurationData::SavePrefs() const {
    engine::Settings& settings = engine::Settings::Shared();
    settings.SetText(id_ + "_key", currentKey_);
    settings.SetInt(id_ + "_use_custom", useCustomData_ ? 1 : -1);
    settings.SetText(id_ + "_custom_data", customData_);
}

std::string BuildConfigurationData::LogValueState() const {
    return (useCustomData_ ? "Custom data" : currentKey_) + ": '" + currentValue_ + "'";
}
