#include "career/map/Career3DStadiumHandler.h"

#include <algorithm>

#include "app/resources/AssetGPULoader.h"
#include "career/CareerChapterData.h"
#include "career/map/Career3DComingSoon.h"
#include "career/map/Career3DStageBlocker.h"
#include "career/map/Career3DStageHandler.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/personalization/StadiumTexturesLocalLoader.h"

using namespace engine;
using Stadiums = Career3DStadiumHandler;
using View = QuantizedDragMovementHandler::KeyPositionType;

DESCRIBE(Career3DStadiumHandler) {
    FIELDS(StadiumInstancePrefab, useClouds, CareerCloudsLeftPrefab, CareerCloudsRightPrefab);
    FIELDS(CareerStageBlockerPrefab, CareerComingSoonPrefab, FireworksPrefab, medalsOwned);
    METHODS(AnimateMoveToStage, StartFireworks, StopAllFireworks);
}

static constexpr int kStadiums = 3, kCloudsOfSide = 2;

void Stadiums::Configure(Drag& qdmh, Career3DStageHandler& c3dsh, const CareerManager::Stages& stagesData,
                         const ChapterUis& chaptersData, bool dontUpdateGfx, std::optional<int> centerVisualOnStage) {
    Free();
    firstStadiumUpdate_ = true;
    StadiumTexturesLocalLoader::EnsureRegistered();
    CreatePools(kStadiums, kCloudsOfSide);

    movementHandler_ = &qdmh;
    qdmh.OnAnimationEnded.Add(this, &Stadiums::MovementHandler_OnAnimationEnded);
    qdmh.OnActiveKeyPositionChanged.Add(this, &Stadiums::Qdmh_OnActiveKeyPositionChanged);
    qdmh.OnKeyPositionChangedType.Add(this, &Stadiums::Qdmh_OnKeyPositionChangedType);
    qdmh.OnMovementBegin.Add(this, &Stadiums::MovementHandler_OnDragBegin);
    qdmh.ConfigureViaPositionDefinitions(AddStadiums(chaptersData));

    stageHandler_ = &c3dsh;
    c3dsh.Configure(*this, stagesData);
    c3dsh.Initialize(&qdmh);
    UpdateStadiumStatus(dontUpdateGfx);
    qdmh.Initialize(false, centerVisualOnStage ? GetStadiumDragIdx(*centerVisualOnStage) : -1);
}

std::vector<Stadiums::Drag::KeyPositionDefinition> Stadiums::AddStadiums(const ChapterUis& chaptersData) {
    std::vector<Drag::KeyPositionDefinition> views;
    for (const auto& chapter : chaptersData) {
        auto addView = [&](const Vector3& position, float drag, View type) {
            if (AlmostSame(position, Vector3::Zero())) return -1;
            const int id = static_cast<int>(views.size());
            views.push_back({.id = id,
                             .groupId = chapter->ID,
                             .dragPosition = drag,
                             .type = type,
                             .countsForAbsolute = type == View::Primary,
                             .worldPosition = position});
            return id;
        };
        Career3DStadium& stadium = allStadiums_[chapter->ID];
        stadium.id = chapter->ID;
        stadium.stadiumConfigurationId = chapter->configurationId;
        stadium.isLeft = chapter->stadiumOrientation == CareerChapterUiData::OrientationConfiguration::Left;
        stadium.position = chapter->stadiumPosition;
        stadium.rotationEulerAngles = chapter->stadiumEulerAngles;
        stadium.lowerViewId = addView(chapter->lowerViewPosition, chapter->lowerViewDragPosition, View::Secondary);
        stadium.mainViewId = addView(chapter->mainViewPosition, chapter->mainViewDragPosition, View::Primary);
        stadium.nextStadiumViewId =
            addView(chapter->nextStadiumViewPosition, chapter->nextStadiumDragPosition, View::Secondary);
        if (chapter == chaptersData.back())
            stadium.comingSoonViewId =
                addView(chapter->comingSoonViewPosition, chapter->comingSoonDragPosition, View::Secondary);
    }
    return views;
}

void Stadiums::Free() {
    if (movementHandler_) {
        movementHandler_->OnAnimationEnded.Remove(this);
        movementHandler_->OnActiveKeyPositionChanged.Remove(this);
        movementHandler_->OnKeyPositionChangedType.Remove(this);
        movementHandler_->OnMovementBegin.Remove(this);
        movementHandler_->Free();
    }
    if (stageHandler_) stageHandler_->Free();
    for (int id : GetVisibleStadiumIds()) Remove(allStadiums_[id]);
    allStadiums_.clear();
    centerStadium_.reset();
    HideSigns();
}

void Stadiums::UpdateStadiums(const CareerManager::Stages& stagesData, std::optional<int> centerVisualOnStage) {
    stageHandler_->UpdateStages(stagesData);
    UpdateStadiumStatus(false);
    if (centerVisualOnStage) movementHandler_->SetKeyPosition(GetStadiumDragIdx(*centerVisualOnStage), false);
}

// ---- How far the map reaches

Stadiums::Availability Stadiums::GetStadiumChaptersAvailability(int medals) {
    const CareerManager* progress = CareerManager::Instance();
    Availability chapters;
    for (int id : progress->GetChapterIdsList()) {
        const CareerManager::Chapter chapter = progress->GetChapterData(id);
        if (!chapter) continue;
        const bool isOpen = chapters.unavailable.empty() && chapter->thisSessionRequiredStars <= medals;
        (chapter->stages.empty() ? chapters.excluded
         : isOpen                ? chapters.available
                                 : chapters.unavailable)
            .push_back(chapter);
    }
    if (!chapters.unavailable.empty()) chapters.requiredStars = chapters.unavailable.front()->thisSessionRequiredStars;
    return chapters;
}

void Stadiums::UpdateStadiumStatus(bool dontUpdateGfx) {
    chapters_ = GetStadiumChaptersAvailability(medalsOwned);
    signSaysOpen_ = false;
    Drag& drag = *movementHandler_;
    auto set = [&](int view, bool enabled, View type) {
        drag.SetKeyPositionEnable(view, enabled);
        drag.SetKeyPositionType(view, type);
    };
    for (const auto& [id, stadium] : allStadiums_)
        for (int view : {stadium.lowerViewId, stadium.mainViewId, stadium.nextStadiumViewId, stadium.comingSoonViewId})
            drag.SetKeyPositionEnable(view, false);

    for (const auto& chapter : chapters_.available) {
        const Career3DStadium* stadium = allStadiums_.Find(chapter->ID);
        if (!stadium) continue;
        const bool isLast = chapter == chapters_.available.back(), endsMap = isLast && chapters_.unavailable.empty();
        set(stadium->lowerViewId, chapter == chapters_.available.front(), View::Secondary);
        set(stadium->mainViewId, true, View::Primary);
        set(stadium->nextStadiumViewId, isLast, isLast ? View::Primary : View::Animation);
        set(stadium->comingSoonViewId, endsMap, endsMap ? View::Secondary : View::Animation);
    }
    // The player can drag the map to the first closed stadium, but the map doesn't stay there.
    if (!chapters_.unavailable.empty())
        set(GetStadiumDragIdx(chapters_.unavailable.front()->ID), true, View::Secondary);

    if (!dontUpdateGfx) SetStageLimitGfx();
    drag.RecomputeMinAndMaxDrags(true);
}

// ---- The three stadiums on the map

Stadiums::OnStadiumEventArgs Stadiums::Career3DStadium::Args() const {
    return {id, stadiumConfigurationId, isLeft, instantiatedStadium ? &instantiatedStadium->Owner() : nullptr};
}

void Stadiums::Qdmh_OnActiveKeyPositionChanged(const Drag::KeyPosition& key) {
    if (key.type != View::Primary) return;
    centerStadium_ = key.groupId;
    UpdateStadiumsIngame();
    OnCenterStadiumChanged.Invoke(allStadiums_[key.groupId].Args());
}

void Stadiums::Qdmh_OnKeyPositionChangedType(const Drag::KeyPosition& key) {
    if (key.type == View::Primary) OnCenterStadiumChanged.Invoke(allStadiums_[key.groupId].Args());
}

void Stadiums::MovementHandler_OnDragBegin() {
    if (std::exchange(firstStadiumUpdate_, false) && centerStadium_) UpdateStadiumsIngame();
}

void Stadiums::UpdateStadiumsIngame() {
    const int center = *centerStadium_;
    for (int id : GetVisibleStadiumIds()) {
        if (std::abs(id - center) <= 1) continue;
        Remove(allStadiums_[id]);
        OnHideStadium.Invoke(allStadiums_[id].Args());
    }
    const int reach = firstStadiumUpdate_ ? 0 : 1;
    for (int id = center - reach; id <= center + reach; ++id) {
        Career3DStadium* stadium = allStadiums_.Find(id);
        if (!stadium || stadium->instantiatedStadium) continue;
        Place(*stadium);
        OnShowStadium.Invoke(stadium->Args());
    }
    SetStageLimitGfx();
}

void Stadiums::Place(Career3DStadium& stadium) {
    auto put = [&](auto* part) {
        part->Owner().SetLocalPosition(stadium.position);
        part->Owner().SetAngles(stadium.rotationEulerAngles);
        return part;
    };
    visibleStadiums_.push_back(stadium.id);
    stadium.instantiatedStadium = put(stadiumPool_.Take());
    if (CloudsOf(stadium).Exists()) stadium.instantiatedClouds = put(CloudsOf(stadium).Take());
    const auto look = StadiumPersonalization::Get()->GetCareerStadiumConfiguration(stadium.stadiumConfigurationId);
    stadium.instantiatedStadium->Setup(look.get(), stadium.isLeft);
}

void Stadiums::Remove(Career3DStadium& stadium) {
    stadiumPool_.Release(stadium.instantiatedStadium);
    CloudsOf(stadium).Release(stadium.instantiatedClouds);
    std::erase(visibleStadiums_, stadium.id);
}

void Stadiums::RefreshVisibleStadiumVisuals() const {
    for (int id : visibleStadiums_) {
        const Career3DStadium& stadium = *allStadiums_.Find(id);
        if (const auto look =
                StadiumPersonalization::Get()->GetCareerStadiumConfiguration(stadium.stadiumConfigurationId))
            stadium.instantiatedStadium->Setup(look.get(), stadium.isLeft);
    }
}

std::vector<int> Stadiums::GetAllStadiumsIds() const {
    std::vector<int> ids;
    for (const auto& [id, stadium] : allStadiums_) ids.push_back(id);
    return ids;
}

int Stadiums::GetStadiumDragIdx(int stadiumId) const {
    const Career3DStadium* stadium = allStadiums_.Find(stadiumId);
    return stadium ? stadium->mainViewId : -1;
}

std::vector<int> Stadiums::GetVisibleStadiumIds() const {
    return {visibleStadiums_.rbegin(), visibleStadiums_.rend()};
}

std::vector<int> Stadiums::GetVisibleStadiumConfigurationIds() const {
    std::vector<int> ids = GetVisibleStadiumIds();
    for (int& id : ids) id = allStadiums_.Find(id)->stadiumConfigurationId;
    return ids;
}

// ---- Pools

void Stadiums::CreatePools(int stadiums, int clouds) {
    stadiumPool_.Create(*StadiumInstancePrefab, Owner(), stadiums);
    if (!useClouds) return;
    leftCloudsPool_.Create(*CareerCloudsLeftPrefab, Owner(), clouds);
    rightCloudsPool_.Create(*CareerCloudsRightPrefab, Owner(), clouds);
}

void Stadiums::FillInFrameDelayer(FrameDelayer& frameDelayer) {
    Destroy();
    CreatePools(1, 0);
    stadiumPool_.WarmUp(frameDelayer, kStadiums, &Career3DStadiumInstance::Initialize);
    if (!useClouds) return;
    leftCloudsPool_.WarmUp(frameDelayer, kCloudsOfSide);
    rightCloudsPool_.WarmUp(frameDelayer, kCloudsOfSide);
}

void Stadiums::Prewarm() {
    CreatePools(1, kCloudsOfSide);
    Ref<Career3DStadiumInstance> stadium = stadiumPool_.Take();
    stadium->Initialize();
    if (AssetGPULoader* loader = AssetGPULoader::Get()) loader->PreLoadObject(stadium->Owner(), {0, 250, 35});
    stadiumPool_.Release(stadium);
}

void Stadiums::Destroy() {
    stadiumPool_.Clear();
    rightCloudsPool_.Clear();
    leftCloudsPool_.Clear();
}
