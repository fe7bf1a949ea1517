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

    void Init();                                                                  // once
    const FlagsDatabaseSO::FlagData* GetFlagDataById(std::string_view id) const;  // in any case of letters; or none
    void SetColorsFlag(const FlagsDatabaseSO::FlagDataColors& colors);

    void OnEnable() override { Init(); }

private:
    bool isInitialized_ = false;
};
