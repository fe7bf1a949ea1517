#pragma once
// One stadium, many looks: keeps what the configuration says about each, and dresses the flags, banners, pitch, smoke
// and crowd that have registered here in the one that is played in.
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "career/map/Career3DStadiumInstance.h"
#include "core/Manager.h"
#include "stage/personalization/StadiumConfiguration.h"

class BlittableTexturesHolder;
class StadiumPersonalizationItem;

class StadiumPersonalization : public Manager<StadiumPersonalization>, public AssetBundleDownloadsManager::IListener {
public:
    using StadiumConfiguration = ::StadiumConfiguration;
    using Configuration = std::shared_ptr<StadiumConfiguration>;
    using Configurations = std::optional<std::vector<Configuration>>;  // none until some have been read

    static constexpr int DefaultStadiumConfigId = 17;

    // Who comes while a look is applied gets it at once.
    void Subscribe(BlittableTexturesHolder* holder);
    void Unsubscribe(BlittableTexturesHolder* holder);
    void Subscribe(StadiumPersonalizationItem* item);
    void Unsubscribe(StadiumPersonalizationItem* item);

    // An unknown number changes nothing.
    void UpdateStadiumPerosnalization(int stadiumnumber);
    void UpdateCareerStadiumPersonalization(int configurationId);
    void DressForCurrentMatch();  // as the tier says, or the chapter of the career
    int CurrentStadiumNumber() const { return currentStadiumNumber_; }
    const Configuration& ThisConfiguratuion() const { return thisConfiguratuion_; }

    static int ResolveStadiumConfigId(int stadiumConfigId);  // a build may force one stadium, but not on the career
    Configuration GetStadiumConfiguration(int stadiumnumber) const;
    Configuration GetCareerStadiumConfiguration(int configurationId) const;
    Configuration GetAnyConfiguration() const;
    const Configurations& GetAllStadiumConfigurations() const { return allStadiumConfigurationsList_; }
    Configurations GetAllAvailableStadiumConfigurations() const;  // those whose banners are there
    int GetConfigurationsNumber() const;

    // Pictures: the built-in one of an id, else the downloaded one. What isn't found stays as it was.
    void LoadTextureData();  // of all, and applies the current look anew
    void RefreshAllConfigurationTextures();
    static void HydrateConfigurationTextures(const Configuration& configuration);
    static std::shared_ptr<engine::Texture> ResolveConfigurationTexture(std::shared_ptr<engine::Texture> cachedTexture,
                                                                        std::string_view textureId);
    // For the career's map: each group is painted into the render texture of the material at the same place.
    static void ApplyCrowdTints(const std::vector<StadiumConfiguration::RGBMaskTintGroup>& tintGroups,
                                const std::vector<Career3DStadiumInstance::BlittableGroup>& blittableGroups,
                                const std::vector<std::shared_ptr<engine::Material>>& blittableMaterials);

    void OnConfigDataParsed(Configurations configurations);
    void OnCurrentRequestsCompleted(bool newContentDownloaded) override;
    void OnStart() override;
    void OnEnd() override;

private:
    Configuration WithId(int id) const;
    void RequestPackages() const;
    void ApplyStadiumPersonalization(int requestedId, int resolvedId);
    void ConfigureStadiumPersonalizationItem(StadiumPersonalizationItem& item) const;

    Configurations allStadiumConfigurationsList_;
    Configuration thisConfiguratuion_;  // applied last; none when the last number was unknown
    int currentStadiumNumber_ = DefaultStadiumConfigId;
    std::vector<engine::Ref<BlittableTexturesHolder>> holders_;
    std::vector<engine::Ref<StadiumPersonalizationItem>> items_;
};
