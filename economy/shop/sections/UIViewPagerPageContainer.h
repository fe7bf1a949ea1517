#pragma once
// A page among the kits: a club's banner with the button that puts its kit on, or a text.
#include <any>
#include <memory>
#include <string>
#include <vector>

#include "promotions/game/store/StoreChangesManager.h"
#include "ui/scrollers/ViewPagerPage.h"

struct CustomizationItemData;
struct OfficialKitDescription;
namespace engine {
class Text;
}

class UIViewPagerPageContainer : public ViewPagerPage,
                                 public Brum_StoreChanges::StoreChangesManager::StoreChangesListener {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // Set by the scene
    Object container;  // holds the banner
    Object loadingGo, newLabelGo, buttonGo, btEquipGo, offerBadge, specialOfferLabel, stringPanel;
    engine::Ref<engine::Text> tfEquipButtonLabel, tfNewLabel, tfStringText;
    engine::Ref<engine::Text> tfOfferTitle, tfOfferTimerLabel, tfOfferTimer, tfSpecialOfferBadge;

    using ViewPagerPage::OnCreate;
    void OnCreate(const engine::Rect& containerRect) override;
    void OnShowPage(int index, const std::any& data) override;  // a kit, or the key of a text
    void OnDestroy() override;
    void OnStoreChangesRefresh() override { SetupDiscountGfx(); }
    void OnEnd() override { OnDestroy(); }

    bool PriceOfferIsActive() const;
    void SetupDiscountGfx();
    void Signal_OnBtSetEquipmentRelease();

    void OnFrame() override;
    void OnDisable() override;

private:
    void DetachBanner();
    void SetBanner();
    void SetString(const std::string& key);
    void UpdatePageButtons() const;
    void UpdateCountdown();
    std::vector<const CustomizationItemData*> Pieces() const;
    bool IsWorn(bool countLoadingItems) const;
    void EquipItems() const { Dress(true); }
    void UnequipItems() const { Dress(false); }
    void Dress(bool putsOn) const;

    std::shared_ptr<OfficialKitDescription> kit_;
    Object banner_;
    double offerEndsAt_ = 0;           // real time
    double offerLastUpdateTime_ = -1;  // game time; -1: update at once
};
