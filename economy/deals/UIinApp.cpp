#include "economy/deals/UIinApp.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"

DESCRIBE(UIinApp) {
    FIELDS(tfPrice, tfPreviousPrice, notAvailable, previousPriceGO);
    METHODS(Setup, SetNotAvailable);
}

void UIinApp::Setup(const std::string& price, const std::string& previousPrice) {
    tfPrice->SetText(price);
    tfPreviousPrice->SetText(previousPrice);
    Show(notAvailable, false);
    Show(previousPriceGO, !previousPrice.empty());
}

void UIinApp::SetNotAvailable() {
    Setup({}, {});
    notAvailable->SetText(Translate("deal_not_available"));
    Show(notAvailable, true);
}
