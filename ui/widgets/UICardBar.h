#pragma once
// Shows how many cards a ball or a skill has, out of those that its next level needs. Its owner awaits its routines.
#include <optional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UICardBar : public engine::Component {
public:
    struct Count {
        int have = 0, need = 1;
        bool isMax = false;
    };
    static constexpr engine::Color kReady{106 / 255.0f, 232 / 255.0f, 96 / 255.0f, 1};

    // Set by the scene
    engine::Ref<engine::UIImage> expBar, expCircle;  // the bar fills by its scale
    engine::Ref<engine::Text> tfExp;
    engine::Ref<engine::SceneObject> barLightFX;

    int Shown() const { return count_.have; }
    void Show(const Count& count, const engine::Color& color);  // green if `have` exceeds `need`, and at the last level
    void Tint(const engine::Color& color);
    void ShowReady();

    engine::Routine CountUp(int target, bool withLight);  // card by card
    engine::Routine Drain(float seconds);
    engine::Routine Refill(Count count, engine::Color color);

private:
    float Share(float cards) const;
    void Fill(float share);
    void Write(int cards);

    Count count_;
    std::optional<engine::Color> plainOutline_;  // tfExp's outline from before ShowReady()
};
