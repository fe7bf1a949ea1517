#pragma once
// Milestones for the publisher's attribution service.
#include <string_view>

#include "engine/scene/Component.h"

class VazizoAdjust : public engine::Component {
public:
    static VazizoAdjust* Instance();  // or nullptr

    // Once for each install.
    void OnConnectedToFacebook();
    void OnPlayWithFriendChallengeSent();
    void OnTutorialCompleted();

    void OnLevelUpdate(int level);  // once for each new highest level
    void OnMatchPlayed();
    void TrackPurchase(std::string_view productId, double price, std::string_view currency);

    void OnCreate() override;
};
