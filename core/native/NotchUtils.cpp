#include "core/native/NotchUtils.h"

#include "core/collections/EnumParser.h"
#include "core/native/PluginsUtils.h"

using Position = NotchUtils::NotchPosition;

template <>
struct engine::EnumNames<Position> {
    static constexpr EnumName<Position> names[] = {{"None", Position::None},
                                                   {"Top", Position::Top},
                                                   {"Bottom", Position::Bottom},
                                                   {"Right", Position::Right},
                                                   {"Left", Position::Left}};
};

bool NotchUtils::IsNotchActive() {
    return PluginsUtils::isNotchActive();
}

// The phone reports them as {"top": 80}. The height may also be a text. A side that is all in capitals is ignored.
std::vector<NotchUtils::NotchData> NotchUtils::GetNotchesData() {
    std::vector<NotchData> notches;
    engine::Json sides;
    engine::ParseJson(PluginsUtils::GetNotchesData(), sides);
    for (const auto& [side, height] : sides.Object()) {
        NotchData notch;
        engine::Parse(height.IsText() ? height.Text() : engine::ToText(height.Number()), notch.height);
        if (side != engine::Upper(side)) notch.position = Vosk::Core::EnumParser<Position>::Parse(side);
        if (notch.position != Position::None && notch.height >= 1) notches.push_back(notch);
    }
    return notches;
}
