#pragma once
// Gives the one stadium its many looks: keeps the configuration of each, and applies the current one to the flags,
// banners, pitch, smoke and crowd that have subscribed.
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

    // A new subscriber gets the current look at once, if there is one.
    void Subscribe(BlittableTexturesHolder* holder);
    void Unsubscribe(BlittableTexturesHolder* holder);
    void Subscribe(StadiumPersonalizationItem* item);
    void Unsubscribe(StadiumPersonalizationItem* item);

    // An unknown number changes nothing that is shown, but ThisConfiguratuion() is nullptr afterwards.
    void UpdateStadiumPerosnalization(int stadiumnumber);
    void UpdateCareerStadiumPersonalization(int configurationId);
    void DressForCurrentMatch();  // with the look of the tier, or of the career's chapter
    int CurrentStadiumNumber() const { return currentStadiumNumber_; }
    const Configuration& ThisConfiguratuion() const { return thisConfiguratuion_; }

    static int ResolveStadiumConfigId(int stadiumConfigId);  // GameSettings may force the default outside the career
    Configuration GetStadiumConfiguration(int stadiumnumber) const;
    Configuration GetCareerStadiumConfiguration(int configurationId) const;
    Configuration GetAnyConfiguration() const;
    const Configurations& GetAllStadiumConfigurations() const { return allStadiumConfigurationsList_; }
    Configurations GetAllAvailableStadiumConfigurations() const;  // the ones whose banner texture is there
    int GetConfigurationsNumber() const;

    // Textures: the built-in one of an id, else the downloaded one. If neither is found, the old one stays.
    void LoadTextureData();  // loads the pictures of all configurations, and applies the current look again
    void RefreshAllConfigurationTextures();
    static void HydrateConfigurationTextures(const Configuration& configuration);
    static std::shared_ptr<engine::Texture> ResolveConfigurationTexture(std::shared_ptr<engine::Texture> cachedTexture,
                                                                        std::string_view textureId);
    // For the career's map: each group is painted into the render texture of the material with the same index.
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
    Configuration thisConfiguratuion_;  // applied last; nullptr when the last number was unknown
    int currentStadiumNumber_ = DefaultStadiumConfigId;
    std::vector<engine::Ref<BlittableTexturesHolder>> holders_;
    std::vector<engine::Ref<StadiumPersonalizationItem>> items_;
};
