#include "career/map/Career3DStageInstantiator.h"

#include "app/GameUtils.h"
#include "app/resources/AssetGPULoader.h"
#include "career/CareerStageData.h"
#include "career/map/MapEffects.h"
#include "career/map/QuantizedDragMovementHandler.h"
#include "career/map/UIFriendsGroup.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"

using namespace engine;
using Instantiator = Career3DStageInstantiator;
using Pad = Career3DStageInstance;

DESCRIBE(Career3DStageInstantiator) {
    FIELDS(careerCamera, baseStagePrefab, challengeStagePrefab, linkPrefab, linkPrizePrefab);
    FIELDS(bronzeMedalFxPrefab, silverMedalFxPrefab, goldMedalFxPrefab, linkFxPrefab, lockFxPrefab);
}

static constexpr int kMatchPads = 15, kMiniGamePads = 6, kLinks = 18, kBalloons = 6;

void Instantiator::Initialize(QuantizedDragMovementHandler* qdmh) {
    CreatePools();
    FreeAll();
    if (!qdmh) return;
    qdmh->OnDragBegin.Remove(this);
    qdmh->OnDragBegin.Add(this, &Instantiator::qdmh_OnDragBegin);
}

// ---- Pools

void Instantiator::CreatePools() {
    baseStagesPool_.Create(*baseStagePrefab, Owner(), kMatchPads);
    challengeStagesPool_.Create(*challengeStagePrefab, Owner(), kMiniGamePads);
    linksPool_.Create(*linkPrefab, Owner(), kLinks);
    linkPrizeItemsPool_.Create(*linkPrizePrefab, Owner(), kBalloons);
}

MapPool<Pad>& Instantiator::PoolOf(CareerStageTypes type) {
    return type == CareerStageTypes::multi ? baseStagesPool_ : challengeStagesPool_;
}

void Instantiator::FillInFrameDelayer(FrameDelayer& frameDelayer) {
    Destroy();
    CreatePools();
    baseStagesPool_.WarmUp(frameDelayer, 1);
    challengeStagesPool_.WarmUp(frameDelayer, 1);
    linksPool_.WarmUp(frameDelayer, 1);
    linkPrizeItemsPool_.WarmUp(frameDelayer, 1);
}

void Instantiator::Prewarm() {
    CreatePools();
    std::vector<std::function<void()>> releases;
    auto take = [&]<class T>(MapPool<T>& pool, int count) {
        while (count-- > 0) {
            Ref<T> item = pool.Take();
            item->Owner().SetLocalPosition({});
            releases.emplace_back([&pool, item]() mutable { pool.Release(item); });
        }
    };
    take(baseStagesPool_, kMatchPads);
    take(challengeStagesPool_, kMiniGamePads);
    take(linksPool_, kLinks);
    take(linkPrizeItemsPool_, kBalloons);
    if (AssetGPULoader* loader = AssetGPULoader::Get()) loader->PreLoadObject(Owner(), {0, 50, 0});
    for (auto release = releases.rbegin(); release != releases.rend(); ++release) (*release)();
}

void Instantiator::Destroy() {
    linkPrizeItemsPool_.Clear();
    baseStagesPool_.Clear();
    challengeStagesPool_.Clear();
    linksPool_.Clear();
}

// ---- Groups

void Instantiator::InstantiateGroup(int id, const Stages& stagesData, const SceneObject& relativeToTransform,
                                    bool isLeft, std::optional<int> currentStageID,
                                    std::optional<int> fakeLockedStageID) {
    FreeGroup(id);
    InstantiatedGroup& group = groups_[id];
    balloonPhase_ = Random::Shared().Value();
    for (size_t i = 0; i < stagesData.size(); ++i) {
        const CareerStageData& stage = *stagesData[i];
        const bool hasPrize = stage.specialPrizeType == CareerPrizeTypes::final;
        Pad* pad = PlacePad(stage, relativeToTransform, isLeft);
        pad->Setup(stagesData[i], currentStageID == stage.ID, fakeLockedStageID == stage.ID, *careerCamera,
                   !hasPrize ? Pad::ByScreen
                   : isLeft  ? Pad::Left
                             : Pad::Right);
        if (hasPrize && stage.stars <= 0)
            pad->prizeItemIngame =
                PlaceBalloon(stage, *(isLeft ? pad->prizePlaceholderRight : pad->prizePlaceholderLeft),
                             stage.scale.x * 0.015f, isLeft);
        group.stages.push_back(stages_[stage.ID] = pad);
        if (i + 1 < stagesData.size())
            group.links.push_back(links_[stage.ID] = PlaceLink(stage, *stagesData[i + 1], relativeToTransform));
    }
    OnStagesIntantiated.Invoke();
}

Pad* Instantiator::PlacePad(const CareerStageData& stage, const SceneObject& stadium, bool isLeft) {
    Pad* pad = PoolOf(stage.stageType).Take();
    pad->Owner().SetPosition(stadium.ToWorld(stage.position));
    pad->Owner().SetAngles({0, isLeft ? 3.7f : 5.15f, 0});
    pad->OnMedalAnimationEnded.Add([this](int id, int step) { OnStageUpdateAnimationEnded.Invoke(id, step); });
    pad->OnUnlockAnimationEnded.Add([this](int id, int step) { OnStageUnlockAnimationEnded.Invoke(id, step); });
    return pad;
}

// A link's balloon leans away from the pad that it leads to.
static bool BalloonIsLeft(const Vector3& way, const Vector3& right) {
    const float angle = Angle(way, right) * Sign(way.x * right.z - way.z * right.x);
    return angle < -90 || angle > 45;
}

Career3DLinkInstance* Instantiator::PlaceLink(const CareerStageData& from, const CareerStageData& to,
                                              const SceneObject& stadium) {
    const Vector3 start = stadium.ToWorld(from.position), end = stadium.ToWorld(to.position);
    const bool active = to.IsStagePlayable();
    Career3DLinkInstance* link = linksPool_.Take();
    link->Owner().SetPosition(start);
    link->Owner().LookAt(end);
    link->Setup(active, Distance(from.position, to.position) / Career3DLinkInstance::kLength);
    if (!active && from.specialPrizeType == CareerPrizeTypes::link)
        link->linkPrizeItemIngame =
            PlaceBalloon(from, *link->otherItemsPlaceholder, 0.085f, BalloonIsLeft(end - start, stadium.Right()));
    return link;
}

LinkPrizeItem* Instantiator::PlaceBalloon(const CareerStageData& stage, const SceneObject& place, float scale,
                                          bool isLeft) {
    LinkPrizeItem* balloon = linkPrizeItemsPool_.Take();
    balloon->desiredScale = scale;
    balloon->Setup(stage.specialPrizeID, Str(stage.specialPrizeAmount), isLeft, careerCamera, balloonPhase_);
    balloon->Owner().SetPosition(place.Position());
    balloonPhase_ = Repeat(balloonPhase_ + 0.35f, 1);
    return balloon;
}

void Instantiator::UpdateGroup(int id, const Stages& stagesData, std::optional<int> currentStageID,
                               std::optional<int> fakeLockedStageID) {
    if (!groups_.contains(id)) return;
    for (const auto& stage : stagesData)
        if (Pad* pad = GetInstantiatedStage(stage->ID))
            pad->Setup(stage, currentStageID == stage->ID, fakeLockedStageID == stage->ID, *careerCamera,
                       Pad::AsBefore);
}

void Instantiator::FreeGroup(int id) {
    auto group = groups_.extract(id);
    if (!group) return;
    for (Ref<Pad>& pad : group.mapped().stages) {
        links_.erase(pad->GetId());
        stages_.erase(pad->GetId());
        pad->CollapseFriendGroup();
        pad->OnMedalAnimationEnded.Clear();
        pad->OnUnlockAnimationEnded.Clear();
        linkPrizeItemsPool_.Release(pad->prizeItemIngame);
        PoolOf(pad->GetStageType()).Release(pad);
    }
    for (Ref<Career3DLinkInstance>& link : group.mapped().links) {
        if (linkFx_ && linkFx_->Owner().IsChildOf(link->Owner())) linkFx_->Owner().SetActive(false);
        linkPrizeItemsPool_.Release(link->linkPrizeItemIngame);
        linksPool_.Release(link);
    }
    OnStagesFreed.Invoke();
}

void Instantiator::FreeAll() {
    while (!groups_.empty()) FreeGroup(groups_.rbegin()->first);
}

Pad* Instantiator::GetInstantiatedStage(int id) const {
    const auto found = stages_.find(id);
    return found == stages_.end() ? nullptr : found->second.Get();
}

// ---- Animations

Instantiator::Effect& Instantiator::MakeOnce(Effect& instance, const Effect& prefab) {
    if (instance) return instance;
    SceneObject* copy = World::Clone(prefab->Owner(), &Owner());
    MapEffects::SetLooping(*copy, false);
    copy->SetActive(false);
    return instance = copy->Get<ParticleSystem>();
}

void Instantiator::AnimateStageUpdate(int stageId, int newMedals) {
    Pad* pad = GetInstantiatedStage(stageId);
    if (!pad) return OnStageUpdateAnimationEnded.Invoke(stageId, 0);
    pad->AnimateMedalsReceived(newMedals, MakeOnce(bronzeMedalFx_, bronzeMedalFxPrefab),
                               MakeOnce(silverMedalFx_, silverMedalFxPrefab),
                               MakeOnce(goldMedalFx_, goldMedalFxPrefab));
}

void Instantiator::AnimateStageUnlock(int stageId, int step) {
    Pad* pad = GetInstantiatedStage(stageId);
    if (!pad || pad->GetState() != 0) return OnStageUnlockAnimationEnded.Invoke(stageId, step);
    pad->AnimateStageUnlocked(MakeOnce(lockFx_, lockFxPrefab), step);
}

void Instantiator::AnimateStageToCurrent(int stageId) {
    if (Pad* pad = GetInstantiatedStage(stageId)) pad->AnimateToCurrentStage();
}

void Instantiator::AnimateStageToNonCurrent(int stageId) {
    if (Pad* pad = GetInstantiatedStage(stageId)) pad->AnimateToNonCurrentStage();
}

void Instantiator::AnimateLinkToState(int linkId, float duration, bool active) {
    if (const auto link = links_.find(linkId); link != links_.end())
        link->second->AnimateTo(active, duration, MakeOnce(linkFx_, linkFxPrefab));
}

// ---- Friends: a touch beside an open group closes it

void Instantiator::RefreshFriends() {
    for (const auto& [id, pad] : stages_) pad->SetupFriends(Pad::ByScreen);
}

void Instantiator::OnFrame() {
    if (*UIFriendsGroup::currentOpened < 0) return;
    if (Input::PointerWentDown())
        *UIFriendsGroup::willClose = true;
    else if (Input::PointerWentUp() && *UIFriendsGroup::willClose &&
             !GameUtils::IsPointerOverUIObject(Input::PointerPosition()))
        CollapseFriends();
}

void Instantiator::qdmh_OnDragBegin() {
    if (*UIFriendsGroup::currentOpened >= 0) CollapseFriends();
}

void Instantiator::CollapseFriends() const {
    for (const auto& [id, pad] : stages_)
        if (pad->friendsGroup) pad->friendsGroup->ForceCollapse();
}
