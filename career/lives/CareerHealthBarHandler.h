#pragma once
// The career's lives, and the time until the next one. There is one bar, which Attach moves between map and results.
#include <vector>

#include "engine/scene/Component.h"

class HealthBarDotHandler;
namespace engine {
class Text;
}
namespace vazizo {
struct career_status_data;
}

class CareerHealthBarHandler : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> Finite, Infinite;  // its looks while matches cost lives, and while they don't
    engine::Ref<engine::SceneObject> healthBarRoot;     // with the children "Dot1", "Dot2"…
    engine::Ref<engine::SceneObject> refillTextWrapper, infiniteMatchesRoot;
    engine::Ref<engine::Text> tfRefillTimer, InfiniteMatchesText, InfiniteMatchesTimerText;

    void Attach(engine::SceneObject* parent, float x, float y, float z);
    void EnableHealthUpdate(bool enabled);  // also shows or hides the bar
    void Reset();                           // shows the current lives without an animation
    static void OnCareerStatusUpdateReceived(const vazizo::career_status_data& status);

    void SetupHealthStatus(bool infinite);
    void InitializeDotsBar(int max);
    void SetupDotsBar(int lives);
    void ShowRefillTimer();
    void HideRefillTimer();
    void StartLifeLostFx(int index);
    void StartLifeRefillFx(int index);
    void UpdateHealth();
    void Signal_OnBuyChancesRelease();

    void OnStart() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    int DotCount() const { return static_cast<int>(barDots_.size()); }
    void UpdateNextLife();
    void UpdateInfiniteMatches();

    std::vector<engine::Ref<HealthBarDotHandler>> barDots_;
    int healthPrev_ = 0;             // as last shown
    double careerUpdateTimer_ = -1;  // game time at which the texts were last written
    bool infiniteMatchesActive_ = false, careerRefillLifeRequested_ = false;
    bool enableHealthUpdate_ = false, started_ = false;
};
