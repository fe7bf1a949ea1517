// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "customization/balls/UIBallItem.h"
#include "customization/pages/GenderTokenSprite.h"
#include "customization/pages/UIAvatarSelectPanel.h"
#include "customization/pages/UICustomizeButton.h"
#include "customization/pages/UICustomizePage.h"

MISSING auto GenderTokenSprite::SetCharacter(CharacterFilterFlag character) -> void {}
MISSING auto UIAvatarSelectPanel::Hide() -> void {}
MISSING auto UIAvatarSelectPanel::IsOpen() -> bool { return {}; }
MISSING auto UIAvatarSelectPanel::Show(UIUserDataHeader* owner) -> void {}
MISSING auto UIBallItem::AnimateExpFromPrevToCurrent() -> void {}
MISSING auto UIBallItem::Setup(const std::shared_ptr<BallObj>& ball, bool usePrevExp, bool forceUnlocked) -> void {}
MISSING auto UIBallItem::SetupStatus(bool usePrevExp, bool forceUnlocked, bool forceShowAnim) -> void {}
MISSING auto UIBallItem::ShowEquippedLabel(bool value) -> void {}
MISSING auto UIBallItem::Signal_OnEquipRelease() -> void {}
MISSING auto UICustomizeButton::UpdateBadgeState() -> void {}
MISSING auto UICustomizePage::GenderToggleRoot() const -> engine::SceneObject* { return {}; }
MISSING auto UICustomizePage::OnUserChanged() -> void {}
MISSING auto UICustomizePage::SetupSelection(CharacterFilterFlag selectedCharacter) -> void {}
