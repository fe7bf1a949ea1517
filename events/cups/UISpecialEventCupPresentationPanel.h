#pragma once
// One cup of an event, turning in front of the menus. Open it with UIRoot::ShowCupPresentation.
#include <memory>
#include <vector>

#include "events/cups/Cup3D.h"
#include "events/ISpecialEventStateListener.h"
#include "ui/UIWindow.h"

struct SpecialEventDescription;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UISpecialEventCupPresentationPanel : public UIWindow, public ISpecialEventStateListener {
public:
    static constexpr float minTime = 0.2f;    // seconds before the cup appears
    static constexpr float delayTime = 0.5f;  // seconds before the loading icon appears

    // Set by the scene
    engine::Ref<engine::Text> eventName, eventOtherName;
    engine::Ref<engine::SceneObject> cupContainer;
    std::shared_ptr<engine::Clip> clip;  // the cup's animation here
    engine::Ref<engine::UIImage> loading, topBar;
    std::vector<Cup3D::ExternalCupEffects> presentationDefaultEffects;

    using UIWindow::OnHide;
    using UIWindow::OnShow;
    void OnShow(SpecialEventCup cupType, int eventID, std::shared_ptr<SpecialEventDataSO> specialEventDataSO);
    void OnHide(bool force) { ClosePopupInternal(force); }
    void Signal_OnCloseRelease() override;
    void ShowCup(bool justStarted);
    void OnEventRamDataLoaded(int, std::shared_ptr<SpecialEventDataSO>) override {}
    void OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) override;

    void OnFrame() override;
    void OnDisable() override { LetGoOfCup(); }

private:
    void ShowNames() const;
    engine::Routine ShowCupWhenLoaded();
    void ClosePopupInternal(bool force);
    void LetGoOfCup();

    std::shared_ptr<SpecialEventDescription> eventData_;
    std::shared_ptr<SpecialEventDataSO> soEvent_;
    SpecialEventCup cupType_ = SpecialEventCup::None;
    engine::Ref<Cup3D> cup3dTemplate_, cup3d_;
    engine::RoutineHandle showing_;
    float time_ = 0;  // since the cup came
};
