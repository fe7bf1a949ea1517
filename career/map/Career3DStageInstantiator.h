#pragma once
// Puts the pads, links and prize balloons of a stadium on the map, takes them back into its pools, and starts their
// animations. An animation of a pad that isn't there reports its end at once.
#include <map>
#include <optional>

#include "career/map/Career3DLinkInstance.h"
#include "career/map/Career3DStageInstance.h"
#include "career/map/LinkPrizeItem.h"
#include "career/map/MapPool.h"

class QuantizedDragMovementHandler;

class Career3DStageInstantiator : public engine::Component {
public:
    using Stages = std::vector<std::shared_ptr<CareerStageData>>;
    using Effect = engine::Ref<engine::ParticleSystem>;

    engine::Event<> OnStagesIntantiated, OnStagesFreed;
    engine::Event<int, int> OnStageUpdateAnimationEnded, OnStageUnlockAnimationEnded;  // stage, step

    // Set by the scene
    engine::Ref<engine::SceneObject> careerCamera;
    engine::Ref<Career3DStageInstance> baseStagePrefab, challengeStagePrefab;  // for matches, and for mini-games
    engine::Ref<Career3DLinkInstance> linkPrefab;
    engine::Ref<LinkPrizeItem> linkPrizePrefab;
    Effect bronzeMedalFxPrefab, silverMedalFxPrefab, goldMedalFxPrefab, linkFxPrefab, lockFxPrefab;

    void Initialize(QuantizedDragMovementHandler* qdmh);

    // A group has the id of its chapter. The stage `fakeLockedStageID` looks locked, even if it isn't.
    void InstantiateGroup(int id, const Stages& stagesData, const engine::SceneObject& relativeToTransform, bool isLeft,
                          std::optional<int> currentStageID, std::optional<int> fakeLockedStageID);
    void UpdateGroup(int id, const Stages& stagesData, std::optional<int> currentStageID,
                     std::optional<int> fakeLockedStageID);
    void FreeGroup(int id);
    void FreeAll();
    Career3DStageInstance* GetInstantiatedStage(int id) const;  // or nullptr
    void RefreshFriends();

    void AnimateStageUpdate(int stageId, int newMedals);
    void AnimateStageUnlock(int stageId, int step);
    void AnimateStageToCurrent(int stageId);
    void AnimateStageToNonCurrent(int stageId);
    void AnimateLinkToState(int linkId, float duration, bool active);  // a link has the id of the stage at its start

    void FillInFrameDelayer(FrameDelayer& frameDelayer);
    void Prewarm();
    void Destroy();  // empties the pools

    void OnFrame() override;

private:
    struct InstantiatedGroup {
        std::vector<engine::Ref<Career3DStageInstance>> stages;
        std::vector<engine::Ref<Career3DLinkInstance>> links;
    };

    void CreatePools();
    MapPool<Career3DStageInstance>& PoolOf(CareerStageTypes type);
    Career3DStageInstance* PlacePad(const CareerStageData& stage, const engine::SceneObject& stadium, bool isLeft);
    Career3DLinkInstance* PlaceLink(const CareerStageData& from, const CareerStageData& to,
                                    const engine::SceneObject& stadium);
    LinkPrizeItem* PlaceBalloon(const CareerStageData& stage, const engine::SceneObject& place, float scale,
                                bool isLeft);
    Effect& MakeOnce(Effect& instance, const Effect& prefab);
    void qdmh_OnDragBegin();
    void CollapseFriends() const;

    MapPool<Career3DStageInstance> baseStagesPool_, challengeStagesPool_;
    MapPool<Career3DLinkInstance> linksPool_;
    MapPool<LinkPrizeItem> linkPrizeItemsPool_;
    Effect bronzeMedalFx_, silverMedalFx_, goldMedalFx_, linkFx_, lockFx_;
    std::map<int, InstantiatedGroup> groups_;
    std::map<int, engine::Ref<Career3DStageInstance>> stages_;
    std::map<int, engine::Ref<Career3DLinkInstance>> links_;
    float balloonPhase_ = 0;  // where the next balloon's animation begins: they must not float in sync
};
