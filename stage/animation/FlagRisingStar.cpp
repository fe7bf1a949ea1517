#include "stage/animation/FlagRisingStar.h"

#include "app/PlayerData.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/Gradient.h"

DESCRIBE_RECORD(FlagRisingStar::FlagGradients) {
    FIELDS(left, center, right);
}

DESCRIBE(FlagRisingStar) {
    FIELDS(flagsDatabase, gradients);
}

void FlagRisingStar::Init() {
    if (!flagsDatabase || std::exchange(isInitialized_, true)) return;
    const PlayerData* player = PlayerData::Instance();
    const FlagsDatabaseSO::FlagData* nation = player ? GetFlagDataById(player->userData.country_code) : nullptr;
    SetColorsFlag(nation ? nation->colors : flagsDatabase->fallback);
}

const FlagsDatabaseSO::FlagData* FlagRisingStar::GetFlagDataById(std::string_view id) const {
    if (!flagsDatabase || id.empty()) return nullptr;
    const std::string wanted = engine::Lower(id);
    for (const FlagsDatabaseSO::FlagData& nation : flagsDatabase->nations)
        for (const std::string& code : engine::Split(engine::Lower(nation.id), ','))
            if (engine::Trim(code) == wanted) return &nation;
    return nullptr;
}

void FlagRisingStar::SetColorsFlag(const FlagsDatabaseSO::FlagDataColors& colors) {
    auto paint = [](engine::Gradient* gradient, const engine::Color& color) {
        if (!gradient) return;
        gradient->StartColor = color;
        gradient->OnFieldsChanged();
    };
    paint(gradients.left, colors.left);
    paint(gradients.center, colors.center);
    paint(gradients.right, colors.right);
}
