#include "events/league/LeagueWidgets.h"

#include <algorithm>
#include <climits>

#include "app/LocalizationManager.h"
#include "engine/text/TextTags.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/text/AnimatedTextUpdater.h"

namespace league {

constexpr int kMostPointsCounted = 10;

int Counted(uint64_t points) {
    return static_cast<int>(std::min<uint64_t>(points, INT_MAX));
}

void CountUp(AnimatedTextUpdater& counter, uint64_t from, int extraPoints) {
    const int total = Counted(from + static_cast<uint64_t>(extraPoints));
    if (extraPoints > kMostPointsCounted) counter.SetIntegerCounter(total - kMostPointsCounted);
    counter.AnimateIntegerCounter(total);
}

float SecondsToCount(int extraPoints) {
    return 0.4f * static_cast<float>(std::min(extraPoints, kMostPointsCounted));
}

std::string CountryName(const std::string& countryCode) {
    std::string name;
    return LocalizationManager::Instance()->TryGetLocaleString(countryCode, name) ? name
                                                                                  : engine::NeutraliseTags(countryCode);
}

void ShowFlag(engine::UIImage* image, const std::string& countryCode) {
    if (image) image->SetSprite(UIData::Get()->GetCountryFlagSprite(countryCode));
}

void ShowAvatar(engine::UIImage* image, const Picture& picture) {
    if (image) image->SetSprite(UIData::AvatarOrDefault(picture));
}

void MakeRoomForPinned(engine::RectTransform& mask, engine::RectTransform& container, PinState state, float room,
                       float shift) {
    const bool isAbove = state == PinState::Top;
    mask.SetOffsetMin({mask.OffsetMin().x, state == PinState::Bottom ? room : 0});
    mask.SetOffsetMax({mask.OffsetMax().x, isAbove ? -room : 0});
    container.SetOffsetMax({container.OffsetMax().x, isAbove ? room - shift : 0});
}

}  // namespace league
