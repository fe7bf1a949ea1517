#include "economy/deals/DealsManager.h"

#include <algorithm>

#include "app/GameManager.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "protocol/purchase_product_result.h"
#include "protocol/shop_cards.h"
#include "ui/shell/FooterManager.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(DealsManager) {}

void DealsManager::SetupDeals(const vazizo::shop_cards& row) {
    endsAt_ = Time::SinceBoot() + row.seconds_remaining;
    cards_.clear();
    for (const auto& card : row.cards) cards_.push_back(std::make_shared<ShopCard>(ShopCard{card}));
    installed_ = true;
    endingSignalled_ = false;
    listeners_.Tell(&IListener::OnDealsChanged);
}

float DealsManager::GetThisDealRemainingTime() const {
    return installed_ ? static_cast<float>(endsAt_ - Time::SinceBoot()) : -1;
}

void DealsManager::OnFrame() {
    const float notice = *ServerConnection::UseOfflineBackend ? 0 : 5;  // seconds
    if (!installed_ || endingSignalled_ || GetThisDealRemainingTime() > notice) return;
    endingSignalled_ = true;
    listeners_.Tell(&IListener::OnDealsAreEnding);
}

DealsManager::Card DealsManager::GetThisDealCard(int n) const {
    return n >= 0 && n < GetThisDealNumberOfCards() ? cards_[static_cast<size_t>(n)] : nullptr;
}

void DealsManager::RequestCardUpdate(const std::shared_ptr<BallObj>& ball) const {
    for (int i = 0; const Card card = GetThisDealCard(i); ++i)
        if (BallsManager::Get()->GetBall(card->GetProductId()) == ball)
            listeners_.Tell(&IListener::OnDealCardUpdated, i, card);
}

void DealsManager::BuyDealCardRequest(int index) const {
    const Card card = GetThisDealCard(index);
    if (!card || index >= std::ssize(DEALS_NAMES) || !card->GetCanBeBought()) return;
    GameManager::Instance()->BuyDealProduct(DEALS_NAMES[static_cast<size_t>(index)], card->GetPrice(),
                                            card->GetCurrency());
}

void DealsManager::BuyDealCardRequest(const Card& card) const {
    BuyDealCardRequest(static_cast<int>(std::ranges::find(cards_, card) - cards_.begin()));
}

int DealsManager::PositionOf(const vazizo::purchase_product_result& result) {
    const auto name = std::ranges::find(DEALS_NAMES, result.purchase_id.value_or(""));
    return name == DEALS_NAMES.end() ? -1 : static_cast<int>(name - DEALS_NAMES.begin());
}

bool DealsManager::BoughtResult(const vazizo::purchase_product_result& result) {
    UIRoot::Instance()->ShopScrollerPage->UpdateCurrencyBar();
    FooterManager::Instance()->RequestUpdate();
    const int position = PositionOf(result);
    const Card card = GetThisDealCard(position);
    if (card && result.result == vazizo::purchase_product_result::result_enum::success) {
        ++card->boughtInThisSession;
        listeners_.Tell(&IListener::OnDealCardUpdated, position, card);
    }
    return position >= 0;
}
