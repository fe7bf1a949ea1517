#pragma once
// Small components for test scenes. No screen of the game has them.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "physics/keeper/GoalkeeperAnimation.h"
#include "physics/keeper/KeeperAnim.h"
#include "ui/scrollers/ViewPagerPage.h"

namespace engine {
class InputField;
class LineRenderer;
class Text;
}  // namespace engine

// Logs when its object is created, shown and hidden.
class GameObjectTracer : public engine::Component {
public:
    bool logWithErrors = false;
    engine::Color logColor = engine::Color::Black();

    void OnCreate() override { Trace("OnCreate"); }
    void OnEnable() override { Trace("OnEnable"); }
    void OnDisable() override { Trace("OnDisable"); }

private:
    void Trace(std::string_view event) const;
};

class DebugLogEnableDisable : public engine::Component {
public:
    bool printAllHierarchy = true;

    std::string GetData() const;  // its object's path, or its name alone
};

// Compares two groups of particle systems at the same number of particles a second.
class ParticlesPerformance : public engine::Component {
public:
    engine::Ref<engine::SceneObject> uiParticles, oldParticles;
    engine::Ref<engine::Text> activeParticleText;
    engine::Ref<engine::InputField> inputField;
    int maxParticles = 15000, totalParticles = 2000;
    bool uiParticlesIsActive = true;

    void SwitchActiveParticle();
    void ChangeParticlesNumber(const std::string& input);
    void OnCreate() override;

private:
    engine::SceneObject& Group() const { return *(uiParticlesIsActive ? uiParticles : oldParticles); }
    void ShowGroup();
    void Apply(int number);
};

// A page that shows the banner of a club's kit.
class PagePrefabTest : public ViewPagerPage {
public:
    engine::Ref<engine::Text> TextField;

    void OnCreate(const engine::Rect& containerRect) override;
    void OnShowPage(int index, const std::any& data) override;
};

// Logs an error for each hit box of the keeper's older dives for which the newer ones have no frame.
class NewAnimationChecker : public engine::Component {
public:
    std::vector<KeeperAnim> newAnims;
    std::vector<GoalkeeperAnimation> oldAnims;
    bool checkCompatibility = false;  // once, in the next frame

    void OnFrame() override;
};

// Draws the box around what its object shows, with the line beside it.
class ShowBounds : public engine::Component {
public:
    engine::Ref<engine::LineRenderer> line;

    void OnLateFrame() override;
};

// Removes the black fade whenever the game gets the focus again.
class TestOnAppPause : public engine::Component {
public:
    void OnCreate() override;
    void OnApplicationFocus(bool focused) override;
};
