#pragma once
// For testers: grants coins, cash and experience, and ends a match. The key D brings its button up, W wins the match
// and L loses it. Only development builds have it.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Button;
class InputField;
}  // namespace engine

class CheatEngineOverlay : public engine::Component {
public:
    static constexpr int DefaultIncrement = 1000;

    // Set by the scene; each may be nullptr
    engine::Ref<engine::SceneObject> menuPanel;
    engine::Ref<engine::InputField> incrementInput;
    engine::Ref<engine::Button> toggleButton;

    void ToggleMenu();
    void CloseMenu();
    int GetIncrement() const;
    void ApplyGrant(const std::string& grantType);  // "coins", "cash" or "progression"
    void AddCoins() { ApplyGrant("coins"); }
    void AddCash() { ApplyGrant("cash"); }
    void AddXp() { ApplyGrant("progression"); }

    void TryForceMatchWin();
    void ForceMatchEnd(bool playerWins);
    bool IsInActiveMatch() const;
    bool IsActiveMinigame() const;

    void OnCreate() override;
    void OnFrame() override;

private:
    static void ForceMinigameEnd(bool playerWins);
    static void ReportBotMatch(bool playerWins, int points, int opponentPoints);
};
