#pragma once
// Says that the server can't be reached, and what the player can do. Texts and buttons also depend on the operators'
// maintenance notice. Open it with UIRoot::ShowNetworkError.
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"

class CountdownShower;
namespace engine {
class Animator;
class Text;
}  // namespace engine

class UINetworkError : public engine::Component {
public:
    enum NetworkErrorTypes { NONE, NO_NETWORK, SERVER_PROBLEMS, NETWORK_NOT_REACHABLE, MANUAL_DISCONNECT };
    static inline engine::PerRun<int> NetworkErrorType;  // the one that shows

    engine::Ref<engine::Text> tfTitle, tfDescr;
    engine::Ref<CountdownShower> countDown;  // shown and hidden through its parent
    engine::Ref<engine::SceneObject> btRetry, btPracticeOffline, btContinue;
    engine::Ref<engine::Animator> anim;

    void OnShow();
    void Signal_OnRetryRelease();
    void Signal_OnContinueRelease();
    void Signal_OnPracticeOfflineRelease();
    void OnBackButtonAction();

    void OnDisable() override { *NetworkErrorType = NONE; }

private:
    engine::Routine LoadNoticeAndBuild();
    void Build();
    void ClosePopupInternal();
};

template <>
struct engine::EnumNames<UINetworkError::NetworkErrorTypes> {
    using E = UINetworkError;
    static constexpr EnumName<E::NetworkErrorTypes> names[] = {{"NONE", E::NONE},
                                                               {"NO_NETWORK", E::NO_NETWORK},
                                                               {"SERVER_PROBLEMS", E::SERVER_PROBLEMS},
                                                               {"NETWORK_NOT_REACHABLE", E::NETWORK_NOT_REACHABLE},
                                                               {"MANUAL_DISCONNECT", E::MANUAL_DISCONNECT}};
};
