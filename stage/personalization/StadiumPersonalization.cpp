#include "stage/personalization/StadiumPersonalization.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/packages/DynamicImageCacher.h"
#include "app/settings/GameSettings.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/map/Career3DManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "customization/figure/painting/TextureBlitter.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/RenderTexture.h"
#include "stage/lighting/TimeOfDay.h"
#include "stage/personalization/BlittableTexturesHolder.h"
#include "stage/personalization/StadiumPersonalizationItem.h"
#include "stage/personalization/StadiumSurroundings.h"
#include "stage/personalization/StadiumTexturesLocalLoader.h"

using engine::Texture;
using Looks = StadiumPersonalization;
using TintGroup = StadiumConfiguration::RGBMaskTintGroup;

DESCRIBE_AS("StadiumPersonalization", Looks) {
    METHODS(UpdateStadiumPerosnalization, CurrentStadiumNumber);
}

static AssetBundleDownloadsManager* Downloads() {
    return AssetBundleDownloadsManager::Find("TiersAndStadiumsDownloadsManager");
}

// UI data of the career's current chapter; nullptr outside the career.
static std::shared_ptr<CareerChapterUiData> CurrentChapter() {
    const GameManager* game = GameManager::Instance();
    const CareerManager* career = CareerManager::Instance();
    if (!*GameManager::isInCareerMode || !game || !game->CurrentCareerStageData || !career) return nullptr;
    return career->GetChapterUIData(game->CurrentCareerStageData->chapterID);
}

static void RefreshCareerMap() {
    if (Career3DManager* map = *GameManager::isInCareerMode ? Career3DManager::Instance() : nullptr)
        map->RefreshCareerStadiumVisuals();
}

// --- Configurations

void Looks::OnStart() {
    if (AssetBundleDownloadsManager* downloads = Downloads()) downloads->Subscribe(this);
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (allStadiumConfigurationsList_ || !configuration) return;
    if (Configurations read = configuration->ParseStadiumConfigs()) OnConfigDataParsed(std::move(read));
}

void Looks::OnEnd() {
    if (AssetBundleDownloadsManager* downloads = Downloads()) downloads->Unsubscribe(this);
}

void Looks::OnConfigDataParsed(Configurations configurations) {
    allStadiumConfigurationsList_ = std::move(configurations);
    StadiumTexturesLocalLoader::EnsureRegistered();
    LoadTextureData();
    RequestPackages();
}

void Looks::RequestPackages() const {
    AssetBundleDownloadsManager* downloads = Downloads();
    if (!downloads) return;
    std::vector<std::string> names;
    for (const Configuration& stadium : allStadiumConfigurationsList_.value_or(std::vector<Configuration>()))
        if (!stadium->packageName.empty() && std::ranges::find(names, stadium->packageName) == names.end())
            names.push_back(stadium->packageName);
    if (names.empty()) return downloads->SetNoNewRequests();
    downloads->LoadRequest(names);
    downloads->SetRequestsPriority(names, {}, false);
}

void Looks::OnCurrentRequestsCompleted(bool /*newContentDownloaded*/) {
    StadiumTexturesLocalLoader::EnsureRegistered();
    LoadTextureData();
}

int Looks::ResolveStadiumConfigId(int stadiumConfigId) {
    const bool isForced = GameSettings::ForceWorldCupStadium() && !*GameManager::isInCareerMode;
    return isForced ? DefaultStadiumConfigId : stadiumConfigId;
}

Looks::Configuration Looks::WithId(int id) const {
    if (!allStadiumConfigurationsList_) return nullptr;
    for (const Configuration& stadium : *allStadiumConfigurationsList_)
        if (stadium->id == id) return stadium;
    return nullptr;
}

Looks::Configuration Looks::GetStadiumConfiguration(int stadiumnumber) const {
    return WithId(ResolveStadiumConfigId(stadiumnumber));
}

Looks::Configuration Looks::GetCareerStadiumConfiguration(int configurationId) const {
    Configuration stadium = WithId(configurationId);
    HydrateConfigurationTextures(stadium);
    return stadium;
}

Looks::Configuration Looks::GetAnyConfiguration() const {
    if (Configuration usual = GetStadiumConfiguration(DefaultStadiumConfigId)) return usual;
    return GetConfigurationsNumber() > 0 ? allStadiumConfigurationsList_->front() : nullptr;
}

Looks::Configurations Looks::GetAllAvailableStadiumConfigurations() const {
    Configurations available = allStadiumConfigurationsList_;
    if (available) std::erase_if(*available, [](const Configuration& stadium) { return !stadium->bannerTexture; });
    return available;
}

int Looks::GetConfigurationsNumber() const {
    return allStadiumConfigurationsList_ ? static_cast<int>(allStadiumConfigurationsList_->size()) : 0;
}

// --- Pictures

std::shared_ptr<Texture> Looks::ResolveConfigurationTexture(std::shared_ptr<Texture> cachedTexture,
                                                            std::string_view textureId) {
    if (cachedTexture) return cachedTexture;
    if (auto builtIn = StadiumTexturesLocalLoader::GetTexture(textureId)) return builtIn;
    const DynamicImageCacher* cacher = DynamicImageCacher::Get();
    return cacher ? cacher->GetLoadedTexture(textureId) : nullptr;
}

void Looks::HydrateConfigurationTextures(const Configuration& configuration) {
    if (!configuration) return;
    if (auto flag = ResolveConfigurationTexture(nullptr, configuration->flagTextureId))
        configuration->smallFlagTexture = configuration->bigFlagTexture = flag;
    if (auto banner = ResolveConfigurationTexture(nullptr, configuration->bannerTextureId))
        configuration->bannerTexture = banner;
    if (auto field = ResolveConfigurationTexture(nullptr, configuration->fieldTextureId))
        configuration->FieldTexture = field;
}

void Looks::RefreshAllConfigurationTextures() {
    if (allStadiumConfigurationsList_)
        std::ranges::for_each(*allStadiumConfigurationsList_, HydrateConfigurationTextures);
    RefreshCareerMap();
}

// The image cache answers at once, so there is nothing to wait for.
void Looks::LoadTextureData() {
    if (!allStadiumConfigurationsList_) return;
    std::ranges::for_each(*allStadiumConfigurationsList_, HydrateConfigurationTextures);
    if (auto chapter = CurrentChapter())
        UpdateCareerStadiumPersonalization(chapter->configurationId);
    else
        UpdateStadiumPerosnalization(currentStadiumNumber_);
    RefreshCareerMap();
}

// --- Subscribers, and the current look

// False when it is there already.
template <class T>
static bool Add(std::vector<engine::Ref<T>>& list, T* one) {
    if (std::ranges::find(list, one, &engine::Ref<T>::Get) != list.end()) return false;
    list.emplace_back(one);
    return true;
}

template <class T>
static void Remove(std::vector<engine::Ref<T>>& list, T* one) {
    std::erase_if(list, [&](const auto& known) { return !known || known.Get() == one; });
}

void Looks::Subscribe(BlittableTexturesHolder* holder) {
    if (Add(holders_, holder) && thisConfiguratuion_) holder->BlitAll(thisConfiguratuion_->tintGroups);
}

void Looks::Unsubscribe(BlittableTexturesHolder* holder) {
    Remove(holders_, holder);
}

void Looks::Subscribe(StadiumPersonalizationItem* item) {
    if (Add(items_, item) && thisConfiguratuion_) ConfigureStadiumPersonalizationItem(*item);
}

void Looks::Unsubscribe(StadiumPersonalizationItem* item) {
    Remove(items_, item);
}

void Looks::UpdateStadiumPerosnalization(int stadiumnumber) {
    ApplyStadiumPersonalization(stadiumnumber, ResolveStadiumConfigId(stadiumnumber));
}

void Looks::UpdateCareerStadiumPersonalization(int configurationId) {
    HydrateConfigurationTextures(WithId(configurationId));
    ApplyStadiumPersonalization(configurationId, configurationId);
}

void Looks::DressForCurrentMatch() {
    if (*GameManager::isInCareerMode) {
        auto chapter = CurrentChapter();
        if (chapter && chapter->configurationId >= 0) UpdateCareerStadiumPersonalization(chapter->configurationId);
        return;
    }
    const GameManager* game = GameManager::Instance();
    const int id = game && game->CurrentTierData ? game->CurrentTierData->stadiumId : -1;
    if (id >= 0 && ResolveStadiumConfigId(id) != currentStadiumNumber_) UpdateStadiumPerosnalization(id);
}

void Looks::ApplyStadiumPersonalization(int requestedId, int resolvedId) {
    currentStadiumNumber_ = resolvedId;
    if (!allStadiumConfigurationsList_) return;
    thisConfiguratuion_ = WithId(resolvedId);
    if (!thisConfiguratuion_) thisConfiguratuion_ = WithId(requestedId);
    if (!thisConfiguratuion_) return;
    // Recolouring a crowd is slow. So holders that Show() hides are skipped; holders that it adds do it as they
    // subscribe.
    const auto before = holders_;
    if (StadiumSurroundings* around = StadiumSurroundings::Get()) around->Show(thisConfiguratuion_->configName);
    for (const auto& holder : before)
        if (holder && holder->Owner().IsActive()) holder->BlitAll(thisConfiguratuion_->tintGroups);
    for (const auto& item : std::vector(items_))
        if (item) ConfigureStadiumPersonalizationItem(*item);
    if (TimeOfDay* time = TimeOfDay::Get()) time->SetNight(thisConfiguratuion_->isNight);
}

// This changes the shared material, and so everything that uses it.
void Looks::ConfigureStadiumPersonalizationItem(StadiumPersonalizationItem& item) const {
    using Kind = StadiumPersonalizationItemType;
    const StadiumConfiguration& look = *thisConfiguratuion_;
    if (engine::Renderer* shown = item.isOptional ? item.Owner().GetBelow<engine::Renderer>() : nullptr)
        shown->SetEnabled(look.enableOptionalElements);

    const engine::Renderer* renderer = item.Get<engine::Renderer>();
    const std::shared_ptr<engine::Material> material = renderer ? renderer->SharedMaterial() : nullptr;
    auto show = [&](const std::shared_ptr<Texture>& cached, const std::string& id) {
        if (auto texture = ResolveConfigurationTexture(cached, id); texture && material)
            material->Set(item.changingTextureName, texture);
    };
    switch (item.stadiumPersonalizationItemType) {
        case Kind::Smoke:
            if (material) material->Set(item.changingTextureName, look.particleTint);
            break;
        case Kind::SmallFlag:
        case Kind::BigFlag:
        case Kind::BackFlag:
            show(look.bigFlagTexture, look.flagTextureId);
            item.ResetVertexColor();
            break;
        case Kind::Banner:
            show(look.bannerTexture, look.bannerTextureId);
            break;
        case Kind::Field:
            show(look.FieldTexture, look.fieldTextureId);
            break;
        case Kind::None:
            break;
    }
    item.OnConfigurationComplete();
}

void Looks::ApplyCrowdTints(const std::vector<TintGroup>& tintGroups,
                            const std::vector<Career3DStadiumInstance::BlittableGroup>& blittableGroups,
                            const std::vector<std::shared_ptr<engine::Material>>& blittableMaterials) {
    for (size_t i = 0; i < blittableGroups.size() && i < blittableMaterials.size(); ++i) {
        const Career3DStadiumInstance::BlittableGroup& group = blittableGroups[i];
        auto tints = std::ranges::find(tintGroups, group.blitGroupName, &TintGroup::groupTag);
        if (!blittableMaterials[i] || !group.blitMaterial || group.blitGroupName.empty() || tints == tintGroups.end())
            continue;
        BlittableTexturesHolder::SetUpBlitMaterial(*group.blitMaterial, group.source, group.mask, *tints);
        const std::shared_ptr<Texture> shown = blittableMaterials[i]->GetTexture(group.destinationTextureName);
        TextureBlitter::Blit(dynamic_cast<engine::RenderTexture*>(shown.get()), group.source, group.blitMaterial.get(),
                             true);
    }
}
