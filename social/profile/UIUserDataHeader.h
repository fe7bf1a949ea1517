#pragma once
// The top of a profile: picture, name, flag, level and cups. Its owner calls ResetData, FillData and, when it closes,
// OnHide.
#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "net/ServerConnection.h"

class UIAvatarZoom;
class UIBar;
class UIProfileCups;

namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UIUserDataHeader : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;
    enum class ZoomFor { everybody, friends, nobody };

    // Set by the scene
    engine::Ref<engine::UIImage> avatarImage, userFlag;
    engine::Ref<engine::SceneObject> loadingAvatar, btZoom, flagRoot;
    engine::Ref<engine::Text> tfName, tfLevel, tfUserId;
    engine::Ref<UIBar> expBar;  // optional; always shows the player's own XP
    engine::Ref<UIProfileCups> cups;
    engine::Ref<UIAvatarZoom> zoom;

    void ResetData();
    // `hideNumber` shows "Ali_123" as "Ali"; `overridingId` is shown in place of the record's id.
    void FillData(const vazizo::user_data& userData, const std::string& userIdForImage,
                  ServerConnection::AvatarUrlSizeTier profileImageSize, bool hideNumber,
                  const std::string& overridingId = {});
    void StopWaiting();  // no record was received: it stays empty
    void OnHide();
    void ApplyCountryFlagFeatureLayout();
    bool ZoomedImageOpen() const { return zoomedImageOpen_; }

    void Signal_OnZoomReleased();  // also for a tap on the picture; in his own profile it opens the avatar picker
    void Signal_OnZoomObjectClosed();
    void Signal_OnEditNameRelease();

    void OnEnable() override;

private:
    bool IsPlayer() const;
    bool MayZoom() const;
    void ShowAvatar(const std::string& userIdForImage, ServerConnection::AvatarUrlSizeTier tier);
    void TakeAvatar(const Picture& picture, bool mayZoom);
    void Fetch(const std::string& url, int size, bool isPermanent, std::function<void(const Picture&)> onAnswer);

    std::string userId_, avatarUrl_;  // answers for other addresses are ignored
    ZoomFor currentZoomIsFor_ = ZoomFor::nobody;
    bool isGuest_ = false, hasBuiltInAvatar_ = false, zoomedImageOpen_ = false;
};
