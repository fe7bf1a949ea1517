#pragma once
// A question with two answers. Ask with UIRoot::ShowYesOrNo. Leaving the page answers no.
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "ui/PopupMotion.h"

class UIPopup;
namespace engine {
class Text;
}

class UIYesOrNoPopup : public engine::Component {
public:
    using YesOrNoResponse = std::function<void(bool)>;

    engine::Ref<engine::Text> tfTitle, tfDescr, tfYes, tfNo;

    void Configure(const std::string& titleId, const std::string& descrId, const std::string& yesId,
                   const std::string& noId, YesOrNoResponse callback);

    void OnEnter(UIPopup* popup);
    void Signal_BtYesRelease() { Close(true); }
    void Signal_BtNoRelease() { Close(false); }
    void OnBackButtonAction() { Close(false); }

    void OnFrame() override;

private:
    void Close(bool confirmed);
    void Leave();

    YesOrNoResponse callback_;
    PopupMotion motion_;
    bool confirmed_ = false;
};
