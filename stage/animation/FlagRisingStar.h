#pragma once
// Colours three gradients like the flag of the player's country.
#include <string_view>

#include "stage/animation/FlagsDatabaseSO.h"

namespace engine {
class Gradient;
}

class FlagRisingStar : public engine::Component {
public:
    struct FlagGradients {
        engine::Ref<engine::Gradient> left, center, right;
    };

    engine::Ref<FlagsDatabaseSO> flagsDatabase;
    FlagGradients gradients;

    void Init();                                                                  // only the first call counts
    const FlagsDatabaseSO::FlagData* GetFlagDataById(std::string_view id) const;  // ignores case; nullptr if unknown
    void SetColorsFlag(const FlagsDatabaseSO::FlagDataColors& colors);

    void OnEnable() override { Init(); }

private:
    bool isInitialized_ = false;
};
