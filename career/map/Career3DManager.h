#pragma once
// The career's map: loads it, shows it with the career's page, puts the player's label on his stage, and chooses the
// stadiums' weather at random. After a match it shows what has been won: Career3DManager_Progress.cpp.
#include <optional>

#include "career/CareerManager.h"
#include "core/Manager.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"
#include "net/IConnectionStateListener.h"

class Career3DStadiumHandler;
class Career3DStageHandler;
class Career3DStageInstance;
class FrameDelayer;
class QuantizedDragMovementFollower;
class QuantizedDragMovementHandler;
class UIPlayerLabel;
namespace engine {
class CanvasGroup;
}

class Career3DManager : public Manager<Career3DManager>, public IConnectionStateListener {
public:
    struct ProgressAnimationData {
        int playerIsOnStageId = 0;  // before the match
        int stageWonId = 0, starsWon = 0;
        bool prizePopupOpened = false, prizeTaken = false;
        std::optional<int> stageToMoveTo;  // the stage that the win unlocks

        std::string ToString() const;
    };

    static inline engine::PerRun<bool> PREWARM;  // OnCreate fills the object pools
    static Career3DManager* Instance() { return Get(); }

    engine::Event<int, int> OnPlayerLabelSetted;  // stage, chapter
    engine::Event<int> OnCurrentVisualizedChapterChanged;

    // Set by the scene
    engine::Ref<QuantizedDragMovementHandler> quantizedDragMovementHandler;
    engine::Ref<Career3DStadiumHandler> career3DStadiumHandler;
    engine::Ref<Career3DStageHandler> career3DStageHandler;
    engine::Ref<QuantizedDragMovementFollower> career3DCamera;
    engine::Ref<engine::SceneObject> playerLabelCanvas;
    engine::Ref<UIPlayerLabel> uiPlayerLabel;
    float playerLabelScaleFactor = 0.01785f;  // as a share of the pad's scale
    engine::Ref<FrameDelayer> frameDelayer;   // optional

    // ==== Loaded, shown, hidden, unloaded
    bool StartCareer();  // true: it can be shown now; false: calls the page's ShowCareer when it is loaded
    bool IsLoaded() const { return isLoaded_; }
    void AbortLoading();
    void OnShowCareer(bool dontUpdateGfx);  // true: as it was before the match
    void OnHideCareer();
    void EndCareer(bool forced);  // `forced` is ignored
    void PauseRendering();        // called by what covers the map
    void ResumeRendering();

    // ==== The camera
    void FitCamera();  // to the window's shape
    std::optional<int> GetCurrentVisualizedChapter() const { return fakeChapter_ ? fakeChapter_ : centerChapter_; }
    void AnimateToPlayerStage();
    void SetNormalizedPosition(float pos);
    void SetPositionOnStadium();  // the nearest one
    void SetUserDragEnabled(bool enabled);

    void RefreshCareerStadiumVisuals();
    void PlaceFriends(const CareerManager::FriendsByStage& friendsProgressData);

    // ==== After a match
    void UpdateCareerUpdateData(CareerManager::Stage playedStage, bool won, int starsWon);
    void OnUpdateCareer(bool animate);
    void AnimateProgressSecond();  // what follows a chapter's celebration
    void OnLinkPrizePopupClosed();
    void SetFakeVisualizedChapterValue();  // the chapter that has just opened counts as the one in view
    void AnimatePlayerLabelWhenChangedStadium();
    const ProgressAnimationData* GetAnimation() const { return animation_ ? &*animation_ : nullptr; }
    bool CoroutinePaused() const { return coroutinePaused_; }  // while a prize is shown
    void FakeProgressAnimation(int starsWon);                  // for developers: wins the current stage

    void OnConnectionAcquired() override {}
    void OnConnectionLost(bool requested) override;

    void OnCreate() override;
    void OnStart() override;
    void OnEnd() override;
    void OnApplicationFocus(bool focused) override;

private:
    struct CareerUpdateData {
        bool won;
        CareerManager::Stage playedStage;
        int starsWon;
    };

    static void FreezeRequiredStars();
    static void ComputeWeatherForStadiums();
    void OnRequestsFulfilled();
    void OnRequestsFailed();
    engine::Routine WaitForDownloads();
    void ShowCamera(bool shown);
    void AllowInput(bool allowed);
    void ShowCurrentProgress();
    void SetupPlayerLabel();
    void SetLabelAlpha(float alpha);
    void TellChapter(int chapterId);
    void PretendChapter(std::optional<int> chapterId);

    CareerManager::Stage WonStage() const;
    static std::optional<int> FindStageToMoveTo(int playerWasOn);
    void StartShowProgress(const ProgressAnimationData& data);
    void OnMedalsShown();
    void ShowPrizePopup();
    void Celebrate();
    void OnChapterUnlocked();
    void OnStageUnlocked(int stageId, int step);
    void OnMoveAnimationEnded();
    float AnimationStep() const;
    engine::Routine FadeLabel(float to, float duration);
    engine::Routine LeaveChapter();
    engine::Routine EnterChapter();
    engine::Routine WalkLabel(engine::Ref<Career3DStageInstance> target);
    void CutProgressShort();
    void EndShowProgress(bool force);

    engine::Ref<engine::CanvasGroup> playerLabelCanvasGroup_;
    bool isLoaded_ = false, isShowing_ = false, isHiding_ = false;
    bool hasFocus_ = true, restartCompletely_ = false, loadingAborted_ = false, cameraWasPaused_ = false;
    std::optional<int> centerChapter_, fakeChapter_, nextFakeChapter_;
    std::optional<int> chapterToShow_;  // when the map is shown next

    std::optional<CareerUpdateData> careerUpdateData_;
    std::optional<ProgressAnimationData> animation_;
    bool labelStaysBehind_ = false;  // on the stage where it was before the match
    bool coroutinePaused_ = false, celebrationPending_ = false;
};
