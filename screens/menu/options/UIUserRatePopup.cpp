#include "screens/menu/options/UIUserRatePopup.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "screens/menu/main/MenuActions.h"
#include "services/platform/ZororuVuruRu.h"
#include "ui/Show.h"

DESCRIBE(UIUserRatePopup, UIWindow) {
    FIELDS(ContentText, AndroidDisabledItems);
    METHODS(OnEnter, Signal_OnRateRelease, Signal_OnCancelRelease);
}

void UIUserRatePopup::Setup(std::function<void()> rateBehaviour, std::function<void()> cancelBehaviour) {
    rateBehaviour_ = std::move(rateBehaviour);
    cancelBehaviour_ = std::move(cancelBehaviour);
    menus::ShowAll(AndroidDisabledItems, false);
}

void UIUserRatePopup::OnEnter() {
    Enter();
    ShowText(ContentText, Translate("rateit_descr") + "\n" + Translate("rateit_invite"));
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) {
        rating->OnPopupAppears();
        rating->OnPopupAppeared();
    }
}

void UIUserRatePopup::Answer(const std::function<void()>& behaviour) {
    if (!Press(Gate::None)) return;
    if (behaviour) behaviour();
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) rating->OnPopupDisappears();
    Close();
}

void UIUserRatePopup::OnLeft() {
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) rating->OnPopupDisappeared();
    Remove();
}
