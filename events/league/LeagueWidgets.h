#pragma once
// Functions that the league's screens share, for points, pictures of players and pinned rows.
#include <cstdint>
#include <string>

#include "ui/scrollers/SScrollerItemFocus.h"
#include "ui/shell/SpriteCacheManager.h"

class AnimatedTextUpdater;
namespace engine {
class UIImage;
}

namespace league {

using Picture = SpriteCacheManager::Picture;
using PinState = UI::SmartScroller::SScrollerItemFocus::State;

int Counted(uint64_t points);  // limited to what a counter can show

// Points are counted one by one, but only the last few of a large sum.
void CountUp(AnimatedTextUpdater& counter, uint64_t from, int extraPoints);
float SecondsToCount(int extraPoints);

std::string CountryName(const std::string& countryCode);  // the code itself where it has no translation
void ShowFlag(engine::UIImage* image, const std::string& countryCode);
void ShowAvatar(engine::UIImage* image, const Picture& picture);  // none: the default one

// Shrinks a list's mask by `room` at the edge where other rows are pinned. `container` is inside `mask`, but keeps
// its position on the screen, except for `shift`.
void MakeRoomForPinned(engine::RectTransform& mask, engine::RectTransform& container, PinState state, float room,
                       float shift = 0);

}  // namespace league
