#pragma once
// The contents of an offer's panel or shop badge: art, goods, prices, countdown and buttons.
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "promotions/game/panels/PromoCountdown.h"
#include "promotions/game/panels/PromoPriceRow.h"
#include "promotions/game/panels/PromoTexts.h"

class UIPromoGoods;
namespace engine {
class Button;
}

class UIPromoGfx : public engine::Component {
public:
    using Action = std::function<void(const std::string& promoId)>;
    using IndexedAction = std::function<void(const std::string& promoId, int index)>;

    // Set by the package; each may be left out
    engine::Ref<engine::Button> btPromoArea, btGetNow, btClose;
    std::vector<engine::Ref<engine::Button>> btGetNowIndexed;  // one for each action of the offer
    std::vector<PromoPriceRow> prices;
    engine::Ref<UIPromoGoods> goods;
    engine::Ref<engine::SceneObject> timerGo;
    engine::Ref<engine::Text> tfTimer;
    std::vector<engine::Ref<engine::SceneObject>> languageContents;

    void SetPromotionId(const std::string& promotionID);
    void RefreshContents();
    void SetupPrices(const std::string& productId);
    void RefreshPrices();
    void SetupCustomGfx();

    void SetupCloseButton(engine::Button* newBtClose);
    // A button without an action is hidden.
    void SetupActions(Action actPromoArea, Action actGetNow, Action actClose, IndexedAction actGetNowParametized);
    void LockBuyButtons() { SetBuyable(false); }
    void UnlockBuyButtons() { SetBuyable(true); }
    void Signal_OnCloseClick();

    void OnEnable() override { SetupTimer(); }
    void OnApplicationPause(bool /*paused*/) override { SetupTimer(); }
    void OnFrame() override;

private:
    void SetupTimer();
    void SetBuyable(bool buyable);
    void Bind(engine::Button* button, Action action);

    std::string promotionId_;
    Action actClose_;
    PromoCountdown countdown_;
};
