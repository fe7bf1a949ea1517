#pragma once
// A row of what a VIP pass gives: unlimited lives, or the VIP prizes of one event.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "events/vip/SpecialEventVipReward.h"

class UIRotator;
struct SpecialEventExtraDataSO;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class VipPassPrizesEventData : public engine::Component {
public:
    struct SetupData {
        enum class Type { UnlimitedAttempts, Prizes };

        Type type = Type::UnlimitedAttempts;
        bool showOnlyProductsToClaim = false;
        std::vector<SpecialEventVipReward> products;
        int eventId = -1;
    };
    struct PrizeGraphicData {
        engine::Ref<engine::SceneObject> root, claim;
        engine::Ref<engine::Text> prizeAmount;
        engine::Ref<engine::UIImage> icon;
        engine::Ref<UIRotator> rotatorEffect;  // turns the icon while its picture is loading
    };

    static constexpr engine::Color unlimitedAttemptsTitleColor = {1, 0.9216f, 0.0157f, 1};
    static constexpr engine::Color prizesTitleColor = {1, 1, 1, 1};
    static constexpr float kAttemptsHeight = 170, kPrizesHeight = 230;

    // Set by the template
    engine::Ref<engine::SceneObject> titleGraphic;
    engine::Ref<engine::Text> title;
    std::vector<PrizeGraphicData> prizes;

    bool Setup(const SetupData& data);  // false: it has nothing to show, and is destroyed

    void OnEnd() override;

private:
    void ShowAttempts();
    bool ShowPrizes();
    void ShowPrize(const PrizeGraphicData& slot, const SpecialEventVipReward& reward);
    void AskForExtraData();
    void OnExtraDataLoaded(const std::string& packageName, std::shared_ptr<SpecialEventExtraDataSO> record);
    std::shared_ptr<const SpecialEventExtraDataSO> ExtraData() const;
    std::string ExtraPackageName() const;

    SetupData cachedData_;
    bool awaitsExtraData_ = false;
};
