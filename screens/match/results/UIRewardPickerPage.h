#pragma once
// The page on which the player picks the last prize of a progressive offer: several balls, skills or items.
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "customization/catalogue/FilterData.h"
#include "economy/rewards/UICustomRewardPage.h"
#include "engine/scene/Routine.h"
#include "ui/scrollers/PickerItemData.h"

namespace engine {
class Button;
class RectTransform;
}  // namespace engine
class LocalizedRtlText;
class UIGenericItem;
class UIPickerCounter;
class UIRoyaleScroller;
class UIScrollableArea;
struct ScrollableAreaConfiguration;

class UIRewardPickerPage : public UICustomRewardPage, public AssetBundleDownloadsManager::IListener {
public:
    using Object = engine::Ref<engine::SceneObject>;
    enum ProductType { ball, skill, item };

    // Set by the scene
    engine::Ref<engine::Button> confirmButton;
    Object loading;
    engine::Ref<UIRoyaleScroller> pickerScroller;
    engine::Ref<engine::RectTransform> viewportRectTransform;
    engine::Ref<engine::RectTransform> withoutCountersStartPosition;  // where the viewport lies without counters
    Object HeaderContainer, poolingContainer, headerWithCounters, headerWithoutCounters;
    Object ballPickerGOPrefab, skillPickerGOPrefab, itemPickerGoPrefab, pickerCounterPrefab;
    engine::Ref<UIScrollableArea> pickerBallSectionPrefab, genericPickerSectionPrefab;
    engine::Ref<LocalizedRtlText> description;

    void ParseData(const std::string& rewardTable) override;
    void Signal_OnShow() override;
    void Signal_OnHide() override;

    // For the sections
    void OnItemClicked(UIGenericItem& cell);
    bool IsSelected(int id) const;
    void RequestSectionsUpdateData();

    void Signal_OnConfirmReleased();
    void OnBagDataResponse();  // the server has granted them

    int GetPriority() const override { return 100; }
    void OnPackageLoadInRAMEnded(const std::string& /*packageName*/) override { RequestSectionsUpdateData(); }

    void OnFrame() override;

private:
    static constexpr int kGeneric = 3;  // after the product types: all of them together

    struct Selection {
        int id = 0;
        std::string wantedPage;  // the hub's panel that shows it, and its entry there or -1
        int wantedItem = -1;
    };

    void SortOffers();
    ScrollableAreaConfiguration SetUpSection(ProductType type);
    void AddCounter(int index, const char* textKey);
    void SetUpHeader();
    void Select(const Selection& selection);
    void Deselect(int id);
    void UpdateCounters();
    void ShowWaiting(bool waiting);
    engine::Routine AwaitAnswer();

    std::array<std::vector<PickerItemData>, kGeneric> offers_;
    std::vector<FilterData> filters_;  // one for each entry of the table
    int maxPickCount_ = 1;
    std::array<int, kGeneric + 1> maxPickPerItem_{};
    bool useGenericCounter_ = false;  // the table offers more than may be picked

    std::vector<Selection> selections_;  // the oldest first
    std::array<engine::Ref<UIPickerCounter>, kGeneric + 1> pickerCounters_;
    std::optional<engine::Vector2> viewportTop_;  // as the scene has it, below the counters
    std::string nextPage_;
    bool scrollingDecided_ = false;
    engine::RoutineHandle awaiting_;
};
