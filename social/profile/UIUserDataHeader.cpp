#include "social/profile/UIUserDataHeader.h"

#include "app/opponent/LevelPerceptionManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerAvatars.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "config/ConfigurationManager.h"
#include "customization/pages/UIAvatarSelectPanel.h"
#include "engine/scene/Type.h"
#include "engine/text/TextTags.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "protocol/user_data.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/profile/UIAvatarZoom.h"
#include "social/profile/UIProfileCups.h"
#include "ui/Press.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/TouchDelay.h"
#include "ui/widgets/UIBar.h"

using AvatarSize = ServerConnection::AvatarUrlSizeTier;

DESCRIBE(UIUserDataHeader) {
    FIELDS(avatarImage, userFlag, loadingAvatar, btZoom, flagRoot, tfName, tfLevel, tfUserId, expBar, cups, zoom);
    METHODS(Signal_OnZoomReleased, Signal_OnZoomObjectClosed, Signal_OnEditNameRelease, ZoomedImageOpen);
}

void UIUserDataHeader::OnEnable() {
    if (!expBar) return;
    const PlayerData* player = PlayerData::Instance();
    if (!player || !player->dataPlayerReady) return expBar->Init(0, 1);
    const int needed = ConfigurationManager::Instance()->GetXPToNextLevel();
    needed > 0 ? expBar->Init(player->userData.xp, needed) : expBar->Init(1, 1);
}

void UIUserDataHeader::ResetData() {
    userId_.clear();
    avatarUrl_.clear();
    isGuest_ = zoomedImageOpen_ = false;
    currentZoomIsFor_ = static_cast<ZoomFor>(ConfigurationManager::Instance()->GetGeneralParameter("otherZoomType", 1));
    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    Show(loadingAvatar, true);
    Show(btZoom, false);
    Show(flagRoot, false);
    for (engine::Text* label : {tfName, tfLevel, tfUserId}) ShowText(label, "");
    zoom->Reset();
    cups->ResetData();
    Show(cups, !GameFeatureFlags::SpecialEventsDisabled());  // hidden where no cup can be won
}

void UIUserDataHeader::FillData(const vazizo::user_data& userData, const std::string& userIdForImage,
                                AvatarSize profileImageSize, bool hideNumber, const std::string& overridingId) {
    ResetData();
    userId_ = userData.user_id.value_or("");
    std::string name = userData.display_name.value_or("");
    isGuest_ = name.starts_with(ServerConnection::Instance()->guestPrefix);
    if (const size_t cut = name.rfind('_'); hideNumber && !isGuest_ && cut != name.npos && cut > 0) name.resize(cut);
    ShowText(tfName, engine::NeutraliseTags(name));
    ShowNumber(tfLevel, LevelPerceptionManager::Get()->GetVisiblePlayerLevel(userId_, userData.level));
    ShowText(tfUserId, engine::NeutraliseTags("id: " + (overridingId.empty() ? userId_ : overridingId)));
    userFlag->SetSprite(UIData::Get()->GetCountryFlagSprite(userData.country_code.value_or("")));
    ApplyCountryFlagFeatureLayout();
    ShowAvatar(userIdForImage, profileImageSize);
    if (!userData.cups.empty()) Show(cups, true);
    cups->FillData(userData.cups, IsPlayer());
}

void UIUserDataHeader::StopWaiting() {
    Show(loadingAvatar, false);
    cups->FillData({}, false);
}

void UIUserDataHeader::ApplyCountryFlagFeatureLayout() {
    Show(flagRoot, !GameFeatureFlags::ProfileCountryFlagDisabled());
}

void UIUserDataHeader::OnHide() {
    UIAvatarSelectPanel::Hide();
    cups->OnHide();
}

// --- The picture

bool UIUserDataHeader::IsPlayer() const {
    return userId_ == PlayerData::Instance()->userData.id;
}

bool UIUserDataHeader::MayZoom() const {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    switch (currentZoomIsFor_) {
        case ZoomFor::everybody:
            return !isGuest_;
        case ZoomFor::friends:
            return !isGuest_ && (IsPlayer() || (friends && friends->IsFriend(userId_)));
        default:
            return IsPlayer();
    }
}

void UIUserDataHeader::ShowAvatar(const std::string& userIdForImage, AvatarSize tier) {
    Picture builtIn = IsPlayer() ? PlayerAvatars::GetSelected() : nullptr;
    if (const OtherUserDataStorage* opponent = IsPlayer() ? nullptr : OtherUserDataStorage::Get())
        if (!opponent->TryGetBotAvatar(userId_, builtIn)) opponent->TryGetBotAvatar(userIdForImage, builtIn);
    hasBuiltInAvatar_ = builtIn != nullptr;
    if (builtIn) return TakeAvatar(builtIn, IsPlayer() || MayZoom());

    int size = 0;
    const std::string url = ServerConnection::Instance()->GetAvatarUrl(userIdForImage, size, tier);
    Fetch(isGuest_ ? ServerConnection::GetDefaultAvatarUrl() : url, size, isGuest_ || IsPlayer(),
          [this](const Picture& picture) { TakeAvatar(UIData::AvatarOrDefault(picture), picture && MayZoom()); });
}

void UIUserDataHeader::TakeAvatar(const Picture& picture, bool mayZoom) {
    avatarImage->SetSprite(picture);
    Show(loadingAvatar, false);
    Show(btZoom, mayZoom);
}

// `onAnswer` gets nullptr if it failed.
void UIUserDataHeader::Fetch(const std::string& url, int size, bool isPermanent,
                             std::function<void(const Picture&)> onAnswer) {
    using Cache = SpriteCacheManager;
    avatarUrl_ = url;
    auto answer = [header = engine::Ref<UIUserDataHeader>(this), onAnswer](const Picture& picture,
                                                                           const std::string& answered) {
        if (header && answered == header->avatarUrl_) onAnswer(picture);
    };
    Cache::Instance()->GetSpriteFromCache(url, isPermanent ? Cache::PERMANENT_CATEGORY : Cache::TEMPORARY_CATEGORY,
                                          size, answer,
                                          [answer](const std::string& failed) { answer(nullptr, failed); });
}

// --- Buttons

void UIUserDataHeader::Signal_OnZoomReleased() {
    if (userId_.empty() || !Press(Gate::Inputs)) return;
    if (IsPlayer() && UIAvatarSelectPanel::Show(this)) return;
    zoomedImageOpen_ = true;
    zoom->zoomedImage->SetSprite(avatarImage->GetSprite());
    zoom->ZoomIn();
    if (hasBuiltInAvatar_) return;  // the server would send another avatar
    Show(loadingAvatar, false);
    int size = 0;
    const std::string url = ServerConnection::Instance()->GetAvatarUrl(userId_, size, AvatarSize::Large);
    Fetch(url, size, false, [this](const Picture& picture) {
        if (picture) zoom->zoomedImage->SetSprite(picture);
    });
}

void UIUserDataHeader::Signal_OnZoomObjectClosed() {
    zoomedImageOpen_ = false;
    UISound::Click();
    zoom->ZoomOut();
}

void UIUserDataHeader::Signal_OnEditNameRelease() {
    if (!Press()) return;
    UIRoot& menus = *UIRoot::Instance();
    menus.ShowChangeNamePanel();
    if (menus.changeNamePanel.IsActive()) menus.changeNamePanel.Object()->Get<TouchDelay>()->Skip();
}
