#pragma once
// What the league's screens do alike with points, pictures of players and pinned rows.
#include <cstdint>
#include <string>

#include "engine/scene/Ref.h"
#include "ui/scrollers/SScrollerItemFocus.h"
#include "ui/shell/SpriteCacheManager.h"

class AnimatedTextUpdater;
namespace engine {
class UIImage;
}

namespace league {

using Picture = SpriteCacheManager::Picture;
using PinState = UI::SmartScroller::SScrollerItemFocus::State;

int Counted(uint64_t points);  // as far as a counter can show them

// Points are counted one by one, but only the last few of a large sum.
void CountUp(AnimatedTextUpdater& counter, uint64_t from, int extraPoints);
float SecondsToCount(int extraPoints);

std::string CountryName(const std::string& countryCode);  // the code itself where it has no translation
void ShowFlag(engine::UIImage* image, const std::string& countryCode);
void ShowAvatar(engine::UIImage* image, const Picture& picture);  // none: the default one

struct AvatarAddress {
    std::string url;
    int textureSize = 0;
    SpriteCacheManager::Category category = SpriteCacheManager::PERMANENT_CATEGORY;
    bool isGuest = false;  // they all have the same picture
};
AvatarAddress OwnAvatar();
AvatarAddress SmallAvatar(const std::string& userId, const std::string& displayName);

// Calls the view's OnAvatarReceived or OnAvatarFailedReceived, maybe at once, unless it has been destroyed.
template <class View>
void RequestAvatar(View* view, const AvatarAddress& address) {
    const engine::Ref<View> asker = view;
    SpriteCacheManager::Instance()->GetSpriteFromCache(
        address.url, address.category, address.textureSize,
        [asker](const Picture& picture, const std::string& url) {
            if (asker) asker->OnAvatarReceived(picture, url);
        },
        [asker](const std::string& url) {
            if (asker) asker->OnAvatarFailedReceived(url);
        });
}

// Keeps a list's rows from the edge at which others are pinned. `container` lies in `mask`, and stays where it was but
// for `shift`.
void MakeRoomForPinned(engine::RectTransform& mask, engine::RectTransform& container, PinState state, float room,
                       float shift = 0);

}  // namespace league
