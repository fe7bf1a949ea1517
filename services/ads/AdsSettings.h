#pragma once
// The ad layer's settings: four components, each in a template of its own in content/templates/Ads.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "services/ads/types.h"

namespace Nool::Ads {

// ==== Where ads are shown

struct AdsProviderUnitId {
    AdsProvider Provider = AdsProvider::None;
    std::string UnitId;
};

struct AdsPlacement {
    std::string Id;
    AdsPlacementType Type = AdsPlacementType::Rewarded;
    bool Active = true;  // an inactive one is treated as missing
    AdsBannerSize BannerSize = AdsBannerSize::Banner;
    std::vector<AdsProviderUnitId> ProviderUnitIds = {};

    std::string GetUnitId(AdsProvider provider) const;  // empty without one
};

class AdsPlacementsConfig : public engine::Component {
public:
    std::vector<AdsPlacement> Placements;

    // The first match, active or not; or nullptr.
    AdsPlacement* Find(std::string_view id);
    AdsPlacement* FindFirstOfType(AdsPlacementType type);
};

// ==== Which providers are asked

class AdsCondition {
public:
    virtual ~AdsCondition() = default;
    virtual bool Evaluate() const = 0;
    virtual std::string Name() const = 0;  // as content writes it

    static std::shared_ptr<AdsCondition> Find(std::string_view name);
    static bool Exists(std::string_view name) { return Find(name) != nullptr; }
};

struct AdsCondition_AlwaysTrue : AdsCondition {
    bool Evaluate() const override { return true; }
    std::string Name() const override { return "AlwaysTrue"; }
};

struct AdsCondition_NotInEditor : AdsCondition {
    bool Evaluate() const override { return true; }
    std::string Name() const override { return "NotInEditor"; }
};

struct AdsAnyOfConditions {
    std::vector<std::shared_ptr<AdsCondition>> Conditions;

    bool Evaluate() const;  // an empty group fails
};

struct AdsEnableRules {
    std::vector<std::shared_ptr<AdsCondition>> RequireAll;
    std::vector<AdsAnyOfConditions> RequireAny;

    bool Evaluate() const;
};

struct AdsProviderPriorityEntry {
    AdsProvider Provider = AdsProvider::None;
    bool Enabled = true;
    int Priority = 0;  // lower ones are asked first
    AdsEnableRules EnableRules = {};
};

class AdsSettingsConfig : public engine::Component {
public:
    std::vector<AdsProviderPriorityEntry> Providers;
    int InterstitialIntervalCount = 1;  // 3: only every third request shows an ad
};

class AdsAvailableInBuild : public engine::Component {
public:
    std::vector<AdsProvider> Providers;

    bool Contains(AdsProvider provider) const;

    // For tools that fill the list.
    void ClearProviderList() { Providers.clear(); }
    void AddProvider_Google() { Add(AdsProvider::Google); }
    void AddProvider_Pellaro() { Add(AdsProvider::Pellaro); }
    void AddProvider_WebPlatform() { Add(AdsProvider::WebPlatform); }
    void AddProvider_CrazyGames() { Add(AdsProvider::WebPlatform); }
    void AddProvider_Adivery() { Add(AdsProvider::Adivery); }
    void AddProvider_Tapsell() { Add(AdsProvider::Tapsell); }
    void AddProvider_Editor() { Add(AdsProvider::Editor); }
    void AddProvider_Test() { Add(AdsProvider::Test); }

private:
    void Add(AdsProvider provider);
};

// ==== What each provider needs to start

struct AdsGoogleConfigData {
    std::string AppId;
};
struct AdsPellaroConfigData {
    std::string GameId;
};
struct AdsAdiveryConfigData {
    std::string AppId;
    bool EnableMintegral = false;
};
struct AdsTapsellConfigData {
    std::string AppKey;
};
struct AdsWebPlatformConfigData {};
struct AdsEditorConfigData {};
struct AdsTestConfigData {};

class AdsProvidersConfig : public engine::Component {
public:
    AdsGoogleConfigData Google;
    AdsPellaroConfigData Pellaro;
    AdsWebPlatformConfigData WebPlatform;
    AdsAdiveryConfigData Adivery;
    AdsTapsellConfigData Tapsell;
    AdsEditorConfigData Editor;
    AdsTestConfigData Test;
};

}  // namespace Nool::Ads
