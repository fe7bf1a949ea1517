#pragma once
// A question with two answers. Ask with UIRoot::ShowYesOrNo. Leaving the page answers no.
#include <functional>
#include <string>

#include "ui/UIWindow.h"

class UIPopup;
namespace engine {
class Text;
}

class UIYesOrNoPopup : public UIWindow {
public:
    using YesOrNoResponse = std::function<void(bool)>;

    engine::Ref<engine::Text> tfTitle, tfDescr, tfYes, tfNo;

    void Configure(const std::string& titleId, const std::string& descrId, const std::string& yesId,
                   const std::string& noId, YesOrNoResponse callback);

    void OnEnter(UIPopup* popup);
    void Signal_BtYesRelease() { Answer(true); }
    void Signal_BtNoRelease() { Answer(false); }
    void OnBackButtonAction() override { Answer(false); }

private:
    void Answer(bool confirmed);
    void UIManager_OnChangingPage() { ClosePopupInternal(); }
    void ClosePopupInternal();
    void OnLeft() override;

    YesOrNoResponse callback_;
    bool confirmed_ = false;
};
