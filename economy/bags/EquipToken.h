#pragma once
// A card that flies out of a bag or a cup, and turns over at a tap. It holds one thing: cards of a skill or a ball,
// money, or an item. The page makes it, fills it, gives it a place and sets `showed`.
// Sources: EquipToken (content and flight), EquipToken_Reveal (taps).
#include <memory>
#include <optional>
#include <utility>

#include "app/PlayerData.h"
#include "customization/types.h"
#include "economy/bags/BagsProduct.h"
#include "economy/rewards/ItemIcon.h"
#include "economy/types.h"
#include "engine/draw/effects/Curve.h"
#include "engine/scene/Routine.h"

class RevealEffectsElement;
class TokenRevealEffects;
class UIBallItem;
class UIOpenBagPage;
class UISkillItem;
class UISpecialEventCupRewardPage;
enum class RevealEffectsTypes;
struct BallObj;
struct Skill;
namespace engine {
class Camera;
class Canvas;
class ClipPlayer;
class ParticleSystem;
class Rigidbody;
class SpriteRenderer;
class Text;
}  // namespace engine

class EquipToken : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Rarity = CustomizationItemRarity;

    // A card with more skill cards than this counts as VIP.
    static constexpr int skillVipLine = 5, skillVipLineForSpecialEvents = 3;

    // ==== Set by the template
    Object card;                        // everything visible of it
    Object depth;                       // contains `card`; no animation moves this object
    Object insideNormal, insideRandom;  // two backs, chosen by SetIsRandom
    engine::Ref<engine::Canvas> face;
    Object rarityFrames;                // one child for each rarity and one for money, by name
    Object equipIconBack, uiContainer;  // an item shows in the first, all else in the second
    engine::Ref<engine::UIImage> equipIcon, equipIconTint;
    engine::Ref<engine::RawImage> equipIconTexture;
    Object goalkeeperOnly, strikerOnly, genderSprite;
    Object equipButton, equippedIcon, newLabel, cardCount, duplicateCard, duplicateSwapEffect, specularLayer;
    engine::Ref<engine::Text> tfCount, tfNew, tfDuplicate, tfPremiumTag, tfVipTag, tfEquip, tfEquipped;
    Object skillCardTemplate, ballCardTemplate, currencyCardTemplate;
    engine::Ref<engine::ClipPlayer> tokenAnimation;
    Object vanishEffect;
    engine::Ref<engine::ParticleSystem> stars;
    engine::Ref<RevealEffectsElement> revealEffectsBefore;
    engine::Ref<TokenRevealEffects> revealEffects;
    Object revealEffectsAfter;  // three children: the glow for an item, a ball, all else
    Object coloredStar;         // on that glow; hidden when the glow turns white
    engine::Curve revealEffectsAfterAnim{0, 1};
    engine::Color categoryPremiumColorFade, categoryVipColorFade;
    engine::Ref<engine::ClipPlayer> skillShinyWhirl;  // without it, skills are not celebrated
    Object skillIncrease, skillNewLevel;
    float MoveSpeed = 4, RotSpeed = 4;  // share of the remaining way per second

    // ==== The card's contents
    const CustomizationItemData* item = nullptr;
    std::shared_ptr<Skill> skill;
    std::shared_ptr<BallObj> ball;
    std::optional<PlayerData::CurrencyPrize> currency;
    std::shared_ptr<HeldMoney> heldMoney;  // not in the shown balance yet
    int gained = 0;                        // how many cards of its ball or skill
    bool ballIsReady = false;              // its picture is loaded
    BagCategory thisBagCategory = BagCategory::common;

    void InitSkill(const std::shared_ptr<Skill>& pSkill);
    void InitBall(const std::shared_ptr<BallObj>& pBall);
    void InitCurrency(PlayerData::CurrencyPrize prize);
    void InitEquip(const CustomizationItemData* itemData, const BagsProduct& replaceWithProduct);
    void SetupBagCategory(BagCategory bagCategory) { thisBagCategory = bagCategory; }
    void SetIsRandom(bool val);  // true: its back hides its rarity

    bool HasContent() const { return item || skill || ball || currency; }
    bool isDuplicate() const { return replaceWithProduct_.duplicateId > 0; }  // it turns into money
    bool IsSkillToken() const { return skill != nullptr; }
    bool IsCommon() const { return OwnRarity() == Rarity::common; }  // money and legendary balls have no rarity
    bool IsPremium() const { return OwnRarity() == Rarity::premium; }
    bool IsVip() const { return OwnRarity() == Rarity::vip; }
    bool IsCommonItem() const { return item && IsCommon(); }
    bool IsPremiumItem() const { return item && IsPremium(); }
    bool IsVipItem() const { return item && IsVip(); }
    int GetCoinsAmount() const { return currency && !currency->isHardCurrency ? currency->quantity : 0; }
    int GetCashAmount() const { return currency && currency->isHardCurrency ? currency->quantity : 0; }

    // ==== Flight
    bool showed = false;  // set it to start the flight
    int layer = 0;        // cards with a higher one fly nearer to the camera

    // The card flies to its current position plus `startDir`, then to `pDestination`. Cards with a higher `pos` are
    // drawn later.
    void InitPos(engine::SceneObject* pDestination, int pos, const engine::Vector3& startDir);
    void MoveTo(engine::SceneObject* pDestination);  // changes the destination
    void ChangeDestination();                        // back to where it came from
    bool IsInPosition() const;
    void FadeEffect();  // it vanishes, then is destroyed

    // ==== Taps
    int tapCount = 0;  // 1: a timed bag's card has hinted at its rarity; 2: it turns over
    bool ForceOpenTest = false;

    void OnTap();
    void OnTokenClick();
    void OnCanvasTokenClick();  // on a revealed ball: equips it, or if it is equipped, the previous ball
    bool IsShow() const { return shown_; }
    bool IsEquipped() const { return equipped_; }
    static bool IsItemEquipped(const EquipToken& equipToken);
    static bool IsItemEquippable(const EquipToken& equipToken);
    bool EquippableByPlayerGender() const { return false; }
    void UnequipToken() {}

    void OnFrame() override;
    void OnLateFrame() override;
    void OnEnd() override;

private:
    void ClearContent();
    engine::SceneObject& ShowWidget(const engine::SceneObject& original);
    void ShowGained();
    UIBallItem* BallCard() const;
    UISkillItem* SkillCard() const;
    std::optional<Rarity> OwnRarity() const;
    Rarity RevealRarity() const;
    engine::Camera& StageCamera() const;

    engine::Vector3 Toward(const engine::Vector3& point) const;
    bool PassesFirstPoint(float within);
    void FlyOut();
    void FlyBack();
    void Settle();
    engine::Routine Vanish();

    void FollowPlayer();
    void FollowOutfit();
    void ShowOutfit();
    void FollowUpgrades();
    std::pair<int, int> LevelAndCards() const;

    bool checkRevealEffectBefore(bool shake, bool noExplosion, bool noBack);
    void SetRevealEffectsBefore(RevealEffectsTypes type, bool shake, bool noExplosion, bool noBack);
    static bool TappedOnUI();
    void PlayRevealSounds() const;
    engine::Routine CollectTask();
    engine::SpriteRenderer* LightGlow() const;
    void Burst(Rarity rarity);
    engine::Routine FadeGlow(engine::Ref<engine::SpriteRenderer> glow) const;
    engine::Routine SwapDuplicate();
    engine::Routine CelebrateSkill() const;
    engine::Routine PayOut();
    void ManageMultipleEquippedBalls() const;
    void OfferNewBall() const;

    BagsProduct replaceWithProduct_;
    std::shared_ptr<BallObj> prevBall_;
    int currentSkillVipLine_ = skillVipLine;
    std::pair<int, int> levelAndCards_;  // as last shown
    Object widget_;
    ItemIcon itemIcon_;
    engine::Ref<UIOpenBagPage> openBagPage_;
    engine::Ref<UISpecialEventCupRewardPage> cupRewardPage_;

    engine::Ref<engine::Rigidbody> body_;
    Object destination_;
    engine::Vector3 startPosition_, firstPosOutOfBag_, destinationPosition_;
    bool reachedFirstPos_ = false, goingOut_ = false, hintDecided_ = false;
    float interpTime_ = 0;

    bool isRandomCard_ = false;
    bool showing_ = false, shown_ = false, equipped_ = false;
};
