#pragma once
// Lists what was in a pack, then opens the bags among it. Open it with UIRoot::ShowAcquisitionPackFeedback.
#include <functional>
#include <memory>
#include <vector>

#include "customization/types.h"
#include "engine/base/Math.h"
#include "protocol/user_info_update.h"
#include "ui/UIWindow.h"

class UIPrizeItem;
namespace engine {
class GridLayout;
class RectTransform;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIAcquisitionPackFeedback : public UIWindow {
public:
    using Products = std::vector<vazizo::user_info_update>;
    using Callback = std::function<void()>;
    using Picture = std::shared_ptr<const engine::Sprite>;

    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfContinue;
    engine::Ref<engine::RectTransform> mainRectTransform, equipmentRectTransform, prizeItemsRootRectTransform;
    engine::Ref<engine::GridLayout> multipleEquipmentGrid;
    engine::Ref<UIPrizeItem> mainProductItem;  // stays hidden; may be left out
    engine::Ref<engine::SceneObject> FeedbackSpawnPosition, prizeItemTemplate, equipItemTemplate;
    engine::Ref<engine::UIImage> bg, bgTop, bgInner, bgInner2, stroke, btContinue;
    engine::Color bgColor, innerBgColor, strokeBgColor;
    Picture btContinueSprite;

    Callback extracallback;  // called once, after the panel has closed
    void SetExtraCallback(Callback callback) { extracallback = std::move(callback); }

    using UIWindow::OnShow;
    // `continueCallback` is called when the panel begins to close. For empty texts, the default ones are shown.
    void OnShow(const std::string& purchaseId, const Products& products, const Callback& continueCallback,
                const std::string& title, const std::string& desc);
    void OnHide() override;
    // The colours last until the next OnShow.
    void SetCustomColors(const Picture& btSprite, const engine::Color& outerColor, const engine::Color& innerColor,
                         const engine::Color& strokeColor);
    void Signal_OnContinueRelease();
    void OnBackButtonAction() override { Signal_OnContinueRelease(); }
    void OnForcedRemove() {}

    void OnFrame() override;

private:
    using Cells = std::vector<engine::Ref<UIPrizeItem>>;

    void OnLeft() override;
    void ShowItems(const CustomizationItems& items);
    void ShowProducts(const Products& products);
    engine::Routine Collect();
    static void OpenBagsAmong(const Products& products);

    Products currentProducts_;
    Callback action_;
    Cells prizeItemList_, equipItemList_;
    float prizeItemsRootHeight_ = -1, equipItemsRootHeight_ = -1;  // as last laid out
    int authoredColumns_ = -1;
    engine::RoutineHandle collecting_;
};
