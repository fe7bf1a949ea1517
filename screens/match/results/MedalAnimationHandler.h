#pragma once
// The three medals of a career stage: their panel slides in with the medals that the player had, and the new ones fall
// into their places one after the other. It goes on while the game is paused.
#include <array>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Text;
}
struct CareerStarsData;

class MedalAnimationHandler : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;
    enum class AnimationState {
        NotInitialized,
        WaitingTitleAnimation,
        PlayingTitleAnimation,
        WaitingBackgroundAnimation,
        PlayingBackgroundAnimation,
        WaitingMedalsAnimation,
        PlayingMedalsAnimation,
        Done
    };

    // Set by the scene. What moves has a CanvasGroup; titles and scores may be missing.
    Object animationPanel;  // things slide in over its width
    bool autoActiveAnimationPanelAtPlay = false;
    float TitleAnimationDuration = 0, BackgroundAnimationDuration = 0, MedalsAnimationDuration = 0;  // seconds
    float MedalsAnimationEndingTime = 2;  // seconds more, in which the bursts fade away
    bool autoPlay = false;                // the medals start by themselves after their panel
    Object TitleBackground, MedalBackground;
    engine::Ref<engine::Text> tfTitleMultiplayer;  // fades out while the title comes in
    Object BronzeMedal, SilverMedal, GoldMedal;
    Object BronzeMedalBase, SilverMedalBase, GoldMedalBase;  // where the bursts go
    engine::Ref<engine::Text> BronzeScore, SilverScore, GoldScore;
    Object MedalAppearParticlesPrefab;
    engine::Color MedalTextWinColor;

    AnimationState State() const { return state_; }
    void SetState(AnimationState state) { state_ = state; }

    void Initialize(int numberOfOldMedals, int numberOfTotalMedals, const std::vector<CareerStarsData>* starsData);
    void ShowMedals(bool shown);  // with their panel
    void PlayTitleAnimation();
    void SkipTitleAnimation();
    void PlayBackgroundAnimation();
    void SkipBackgroundAnimation();
    void PlayMedalsAnimation(int numberOfOldMedals, int numberOfTotalMedals, float delay);
    void PlayMedalsAnimation(bool forced);
    void SkipMedalsAnimation();
    void ResetAll();
    void Stop() { ResetAll(); }

    void OnCreate() override { Setup(); }
    void OnFrame() override;

private:
    // Something that slides and fades, and where it belongs.
    struct Piece {
        Object object;
        engine::Vector2 origin;
        engine::Vector3 scale;

        void Capture(engine::SceneObject* from);
        void Put(bool shown, float alpha, float offset = 0) const;
    };
    struct Medal {
        Piece piece;
        Object base, burst;
        engine::Ref<engine::Text> score;
        engine::Color scoreColor;  // while it isn't won
        const char* sound = nullptr;
        bool animates = false, soundDue = false;
    };

    void Setup();
    void SetScoreTexts(const std::vector<CareerStarsData>& starsData);
    void BeginPhase(AnimationState state);
    void ActivatePanel() const;
    void SlideTitle(float share) const;
    void SlideBackground(float share);
    void UpdateMedals();
    void Celebrate(Medal& medal) const;
    void ColorScore(const Medal& medal, float won) const;
    void DestroyBursts();

    Piece title_, background_;
    std::array<Medal, 3> medals_;  // bronze first
    AnimationState state_ = AnimationState::NotInitialized;
    int numberOfOldMedals_ = 0, numberOfTotalMedals_ = 0;
    double phaseStart_ = 0;  // unscaled time
    float delay_ = 0;        // before the medals move
    bool isSetUp_ = false;
};
