#pragma once
// The row of stadiums, one for each chapter. It gives the drag handler its stops, as far as the player's medals reach,
// keeps the stadium in the middle and its two neighbours on the map, and puts a sign where the map ends. Camera moves,
// signs and fireworks are in Career3DStadiumHandler_Shows.cpp.
//
// In the names of this class, "stage" often means a chapter.
#include <optional>

#include "career/CareerManager.h"
#include "career/map/Career3DStadiumInstance.h"
#include "career/map/MapPool.h"
#include "career/map/QuantizedDragMovementHandler.h"
#include "ui/effects/TransformContentRandomizer.h"

class Career3DComingSoon;
class Career3DStageBlocker;
class Career3DStageHandler;
namespace engine {
class ParticleSystem;
}

class Career3DStadiumHandler : public engine::Component {
public:
    using Drag = QuantizedDragMovementHandler;
    using Clouds = TransformContentRandomizer;
    using ChapterUis = std::vector<std::shared_ptr<CareerChapterUiData>>;

    struct OnStadiumEventArgs {
        int id, configurationId;
        bool isLeft;
        engine::SceneObject* stadiumPosition;  // nullptr when it isn't on the map
    };

    struct Availability {
        std::vector<CareerManager::Chapter> available, unavailable, excluded;  // excluded: without stages
        int requiredStars = 0;  // stars that the first unavailable chapter requires
    };

    static constexpr int kMoveAnimation = 10;  // its id in the drag handler; OnMoveAnimationEnded is invoked at its end

    engine::Event<const OnStadiumEventArgs&> OnShowStadium, OnHideStadium, OnCenterStadiumChanged;
    engine::Event<> OnMoveAnimationEnded, OnUnlockStageAnimationEnded;

    // Set by the scene
    engine::Ref<Career3DStadiumInstance> StadiumInstancePrefab;
    bool useClouds = false;
    engine::Ref<Clouds> CareerCloudsLeftPrefab, CareerCloudsRightPrefab;
    engine::Ref<Career3DStageBlocker> CareerStageBlockerPrefab;
    engine::Ref<Career3DComingSoon> CareerComingSoonPrefab;
    engine::Ref<engine::ParticleSystem> FireworksPrefab;  // its red parts get the stadium's colour

    int medalsOwned = 0;  // as the map shows them
    void SetMedalOwned(int medals) { medalsOwned = medals; }

    // Call Configure each time the map is shown, and Free each time it is hidden.
    void Configure(Drag& qdmh, Career3DStageHandler& c3dsh, const CareerManager::Stages& stagesData,
                   const ChapterUis& chaptersData, bool dontUpdateGfx, std::optional<int> centerVisualOnStage);
    void Free();
    void UpdateStadiums(const CareerManager::Stages& stagesData, std::optional<int> centerVisualOnStage);
    void RefreshVisibleStadiumVisuals() const;

    static Availability GetStadiumChaptersAvailability(int medals);
    std::vector<int> GetAllStadiumsIds() const;
    int GetStadiumDragIdx(int stadiumId) const;     // the key position of its main view, or -1
    std::vector<int> GetVisibleStadiumIds() const;  // the last one that was added comes first
    std::vector<int> GetVisibleStadiumConfigurationIds() const;

    void AnimateMoveToStage(int stageId);
    // If `medals` open a new chapter, moves the camera to the sign, which says so, and then to that stadium.
    void AnimateStageUnlocking(int medals, std::optional<int> nextStadiumId);
    void StartFireworks(int stadiumId);
    void StopAllFireworks();

    void FillInFrameDelayer(FrameDelayer& frameDelayer);
    void Prewarm();
    void Destroy();  // empties the pools

private:
    struct Career3DStadium {
        int id = 0, stadiumConfigurationId = 0;
        bool isLeft = true;
        engine::Vector3 position, rotationEulerAngles;
        int lowerViewId = -1, mainViewId = -1, nextStadiumViewId = -1, comingSoonViewId = -1;
        engine::Ref<Career3DStadiumInstance> instantiatedStadium;
        engine::Ref<Clouds> instantiatedClouds;

        OnStadiumEventArgs Args() const;
    };

    void CreatePools(int stadiums, int clouds);
    MapPool<Clouds>& CloudsOf(const Career3DStadium& stadium) {
        return stadium.isLeft ? leftCloudsPool_ : rightCloudsPool_;
    }
    std::vector<Drag::KeyPositionDefinition> AddStadiums(const ChapterUis& chaptersData);
    void UpdateStadiumStatus(bool dontUpdateGfx);
    void UpdateStadiumsIngame();
    void Place(Career3DStadium& stadium);
    void Remove(Career3DStadium& stadium);

    void Qdmh_OnActiveKeyPositionChanged(const Drag::KeyPosition& key);
    void Qdmh_OnKeyPositionChangedType(const Drag::KeyPosition& key);
    void MovementHandler_OnDragBegin();

    void SetStageLimitGfx();
    void HideSigns() const;
    bool MoveCamera(int animationId, int keyPositionId, float duration);
    void MovementHandler_OnAnimationEnded(int animationId, bool hasFinished);
    void ReturnFromSign(float duration);
    void CareerStageBlocker_OnAnimationEnded();
    static void OnTextInterpolatorFinished();

    engine::Ref<Drag> movementHandler_;
    engine::Ref<Career3DStageHandler> stageHandler_;
    engine::OrderedMap<int, Career3DStadium> allStadiums_;
    std::vector<int> visibleStadiums_;
    std::optional<int> centerStadium_;
    bool firstStadiumUpdate_ = true;  // the neighbours are added only when the camera moves
    Availability chapters_;
    bool signSaysOpen_ = false;                 // until `chapters_` is computed again
    CareerManager::Chapter currentMaxChapter_;  // the last one before the sign
    int nextKeyPositionToGo_ = -1;              // where the camera goes after the sign

    MapPool<Career3DStadiumInstance> stadiumPool_;
    MapPool<Clouds> leftCloudsPool_, rightCloudsPool_;
    engine::Ref<Career3DStageBlocker> careerStageBlocker_;
    engine::Ref<Career3DComingSoon> careerComingSoon_;
    std::vector<engine::Ref<engine::ParticleSystem>> fireworks_;
};
