#pragma once
// Hides the features that the build goes without (GameFeatureFlags.h). Null pointers are ignored.
class UIMainPage;
class UIOptionsPopup;
class UIUserDataHeader;
class UIUserPanel;
class UIUserProfilePanel;
namespace engine {
class SceneObject;
}

class GameFeatureFlagsUI {
public:
    static void SetActiveIfNotNull(engine::SceneObject* target, bool active);

    static void ApplyMainMenu(UIMainPage* mainPage);
    static void ApplyUserPanel(UIUserPanel* userPanel);
    static void ApplyUserProfile(UIUserProfilePanel* profilePanel, UIUserDataHeader* header);

    static void ApplyOptions(UIOptionsPopup* options);
    static void SetFacebookRowsActive(UIOptionsPopup& options, bool active);
    static void SetFriendRowsActive(UIOptionsPopup& options, bool active);
    static void SetLanguageRowsActive(UIOptionsPopup& options, bool active);
    static void SetInfoRowsActive(UIOptionsPopup& options, bool active);
    // Closes the gaps that hidden rows leave.
    static void RecalculateOptionsLayout(UIOptionsPopup& options);
    static float GetActiveAccountPanelHeight(const UIOptionsPopup& options);
};
