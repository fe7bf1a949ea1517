#pragma once
// The card of a tier, of a challenge to a friend, or of a stage of the career. Pressing it starts the match.
// Sources: UITierItem (what it shows, and its flip), _Career (a stage's goals and rules), _Press.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class UIBar;
struct CareerStageData;
struct TierData;
namespace engine {
class Button;
class ClipPlayer;
class RawImage;
class Text;
class UIImage;
}  // namespace engine

class UITierItem : public engine::Component {
public:
    enum class TierRotState { Normal, RotatingToInfoes, Infoes, RotatingToNormal };

    // Set by the template, which may leave out what its card never shows.
    bool IsForChallenge = false;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::SceneObject> rootGo, infoRootGo, innerContent, comingSoonGo, LevelLockObject;
    engine::Ref<engine::UIImage> tierSnap, tierLogo, titleBg;
    engine::Ref<engine::Text> tfTitle, tfPrizeValue, tfTaxLabel, tfRulesLabel, tfRulesDescr, tfOnlineLabel,
        tfComingSoon;
    engine::Ref<engine::Text> tfLocked;
    std::vector<engine::Ref<engine::ClipPlayer>> prizeBounceAnims;
    // While something is being downloaded
    engine::Ref<engine::SceneObject> downloadingStuff, downloadingStuffError, iconLoadingImages;
    engine::Ref<engine::Text> tfDownloadLabel, tfDownloadInfo, textLoading;
    engine::Ref<UIBar> downloadBar;
    // A stage of the career
    engine::Ref<engine::SceneObject> prizeRoot, taxRootGO, onlineRootGO, specialPrizeRootGO, careerChallengeFlag;
    engine::Ref<engine::SceneObject> starsRootGO, starsContainerGO, starsDescriptionGO;
    engine::Ref<engine::Text> tfStarBronzeDesc, tfStarSilverDesc, tfStarGoldDesc, tfStarsDescription;
    engine::Ref<engine::Text> tfStageLabel, tfTaxValue, tfMedalsLabel;
    engine::Ref<engine::RawImage> careerFlagImage;

    bool IsForCareer = false;
    TierRotState tierRotState = TierRotState::Normal;

    void Setup(std::shared_ptr<TierData> data, engine::SceneObject* scrollerGO, bool isForCareer = false);
    void SetupForCareer(std::shared_ptr<CareerStageData> careerStageData);
    void RefreshForCareer() { SetupForCareer(careerStageData_); }
    const std::shared_ptr<TierData>& GetTierData() const { return internalData_; }
    bool BtnsEnabled() const { return btnsEnabled_; }
    void SetBtnsEnabled(bool enabled);  // whether it takes presses and its prize bounces
    bool IsTierShowingComingSoon() const;
    // "$1", "$2"… become the values; a text without those has each "$" replaced by the first.
    static std::string ReplaceCareerPlaceholders(std::string text, const std::vector<std::string>& values);

    void Signal_OnPressed();
    void Signal_OnInfoPressed();
    void Signal_OnCloseInfoPressed();
    void Signal_OnStarsInfoRelease();
    void OnScrollerActualItemChanged();
    void OnRefreshTiersDownloads();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    int Fee() const;
    std::string FeeText() const;
    void ShowComingSoon();
    void ShowTier();
    void ShowDownload();
    void SetupTierImages();
    void UpdateTierOnlineLabel();
    void UpdateTierLockState();

    void StartRotToInfoes();
    void StartRotToNormal();
    void UpdateRotation();
    void ShowSide(bool info);

    void ShowStage();
    void ShowMedalGoals();
    void ShowStageRules();
    engine::Routine ShowingMedalDescription(bool wasShowingText);

    bool LetsTutorialGoOn() const;
    void StartCareerStage();
    void StartMatch();
    void ChallengeFriend();

    std::shared_ptr<TierData> internalData_;
    std::shared_ptr<CareerStageData> careerStageData_;
    engine::Ref<engine::SceneObject> tiersScroller_;
    bool haveToRestoreRot_ = false;  // turns back as soon as the info side is in front
    bool btnsEnabled_ = false;
    bool imagesReady_ = false, toCheckPackage_ = false;
    bool starsDescriptionAnimated_ = false;
};
