#pragma once
// Links that open the game and bring a prize. The game asks a web endpoint to grant the prize; the game's server then
// sends it.
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "protocol/forward.h"

class VazizoRewardedLinks : public engine::Component {
public:
    static constexpr std::string_view REWARD_HEADER = "reward=";

    static VazizoRewardedLinks* Instance();  // or nullptr

    std::string ENDPOINT_URL_DEVELOPMENT, ENDPOINT_URL_PRODUCTION;  // set by the scene
    std::function<void()> showPopupAction;                          // called on the main page

    const std::function<void()>& ShowPopupAction() const { return showPopupAction; }
    void ClearShowPopupAction() { showPopupAction = nullptr; }
    const std::string& EndpointUrl() const;
    static bool IsConnected();

    void OnCreate() override;
    void OnApplicationPause(bool paused) override;
    void OnSessionStateReceived() { TryUseRewardToken(); }
    void OnServerCallback(const vazizo::user_info_update& update);

    // The link is kept and tried again until the endpoint gives a clear answer.
    void TryUseRewardToken();
    static std::string ParseRewardToken(std::string_view appLink);
    void UseRewardToken(const std::string& token) { call_ = StartRoutine(EndpointCall(token)); }
    engine::Routine EndpointCall(std::string token);
    void HandleResponse(std::string_view text);

private:
    void Settle(std::function<void()> popup);

    engine::RoutineHandle call_;
};
