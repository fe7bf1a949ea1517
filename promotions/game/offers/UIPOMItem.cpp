#include "promotions/game/offers/UIPOMItem.h"

#include "app/Translate.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "promotions/game/bundles/POMBundleContainer.h"
#include "promotions/game/offers/VazizoPom.h"
#include "ui/Press.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UIPOMItem) {
    FIELDS(contentHolder, completedGo, tfProgress, tfMultiplier, btBuy, price, progressBar, bottomStroke, stroke,
           blackStroke, background, background2, priceUnderline, gradient, topGradient, insideGradient, insideStroke);
    METHODS(Signal_OnBuyRelease);
}

void UIPOMItem::Setup(int buttonIndex, const SceneObject& content, const POMItemUIDataSO& colors) {
    buttonIndex_ = buttonIndex;
    World::Clone(content, contentHolder)->SetActive(true);
    Paint(colors);
    Refresh();
}

void UIPOMItem::Paint(const POMItemUIDataSO& colors) {
    const std::pair<Graphic*, Color> parts[] = {{progressBar, colors.progressBarColor},
                                                {bottomStroke, colors.bottomStrokeColor},
                                                {stroke, colors.strokeColor},
                                                {blackStroke, colors.blackStrokeColor},
                                                {background, colors.backgroundColor},
                                                {background2, colors.backgroundColor2},
                                                {priceUnderline, colors.priceUnderlineColor},
                                                {gradient, colors.gradientColor},
                                                {topGradient, colors.gradientColor},
                                                {insideGradient, colors.insideGradientColor},
                                                {insideStroke, colors.insideStrokeColor}};
    for (const auto& [part, color] : parts)
        if (part) part->SetColor(color);
    for (Text* label : {price.tfPrice.Get(), tfProgress.Get(), tfMultiplier.Get()}) {
        label->SetColor(colors.textsColor);
        label->SetOutlineColor(colors.outlinesColor);
    }
}

void UIPOMItem::Refresh() {
    const VazizoPom::PromoItem* item = VazizoPom::Instance()->GetPromoItem(buttonIndex_);
    if (!item) return Deactivate();
    const int required = item->numRequiredItems, owned = std::min(item->NumOwnedItems(), required);
    tfProgress->SetText(Str(owned, "/", required));
    tfMultiplier->SetText(Translate("pom_item_value", item->multiplierValue));
    progressBar->Owner().SetLocalScale(
        {required > 0 ? static_cast<float>(owned) / static_cast<float>(required) : 1, 1, 1});
    price.Fill(item->ProductId());
    Show(btBuy, owned < required);
    Show(completedGo, owned >= required);
}

void UIPOMItem::Deactivate() {
    btBuy->interactable = false;
}

void UIPOMItem::Signal_OnBuyRelease() {
    if (Press(Gate::Inputs) && shop::RequireInternet()) VazizoPom::Instance()->TriggerPurchase(buttonIndex_);
}
