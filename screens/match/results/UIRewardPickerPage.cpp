#include "screens/match/results/UIRewardPickerPage.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallsManager.h"
#include "economy/rewards/UIGenericItem.h"
#include "economy/rewards/UIPickerBallSection.h"
#include "economy/rewards/UIPickerCounter.h"
#include "economy/rewards/UIPickerGenericSection.h"
#include "engine/ui/controls/Button.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "net/ServerConnection.h"
#include "promotions/game/bundles/POMBundleContainer.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"
#include "screens/menu/main/UIHubPage.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/Show.h"
#include "ui/text/LocalizedRtlText.h"

DESCRIBE(UIRewardPickerPage, UIMenuPage) {
    FIELDS(confirmButton, loading, pickerScroller, viewportRectTransform, withoutCountersStartPosition, HeaderContainer,
           poolingContainer, headerWithCounters, headerWithoutCounters, description);
    FIELDS(ballPickerGOPrefab, skillPickerGOPrefab, itemPickerGoPrefab, pickerCounterPrefab, pickerBallSectionPrefab,
           genericPickerSectionPrefab);
    METHODS(Signal_OnConfirmReleased);
}

// --- What an entry of the table offers, by its filter or its list

static std::vector<int> OfferedBalls(const std::string& filter, std::vector<int> listed) {
    const BallsManager& balls = *BallsManager::Get();
    if (!listed.empty()) {
        std::erase_if(listed, [&](int id) { return !balls.GetBall(id); });
        return listed;
    }
    std::vector<BallCategory> categories = {BallCategory::vip, BallCategory::premium, BallCategory::common};
    if (BallCategory only{}; engine::ParseEnum(filter, only)) categories = {only};
    std::vector<int> ids;
    for (BallCategory category : categories)
        for (const auto& ball : balls.GetBallListByCategory(category)) ids.push_back(ball->ID);
    return ids;
}

static std::vector<int> OfferedSkills(const std::string& filter, std::vector<int> listed) {
    const SkillsManager& skills = *SkillsManager::Get();
    if (SkillTypes only{}; engine::ParseEnum(filter, only)) {
        const auto skill = skills.GetSkillByType(only);
        return skill ? std::vector{skill->ID} : std::vector<int>();
    }
    if (listed.empty()) return skills.GetSkillIds();
    std::erase_if(listed, [&](int id) { return !skills.GetSkill(id); });
    return listed;
}

static std::vector<int> OfferedItems(const std::string& filter, std::vector<int> listed) {
    const CharacterCustomizationManager& catalogue = *CharacterCustomizationManager::Get();
    if (filter.empty()) {
        if (listed.empty()) return catalogue.GetCustomizationItemIds();
        std::erase_if(listed, [&](int id) { return !catalogue.IsCustomizationItem(id); });
        return listed;
    }
    CustomizationItems items;
    if (int group = 0; engine::Parse(filter, group)) {  // from 1, for the skins, to 9, for the tattoos
        if (group >= 1 && group <= 9)
            items = catalogue.GetFilteredItems(CharacterFilterFlag::All, static_cast<EquipmentUIGroups>(group - 1),
                                               false, true, false);
    } else if (CustomizationItemRarity rarity{}; engine::ParseEnum(filter, rarity)) {
        items = catalogue.GetFilteredItems(CharacterFilterFlag::All, rarity, false, false, false);
    }
    std::vector<int> ids;
    for (const CustomizationItemData* found : items) ids.push_back(found->id);
    return ids;
}

void UIRewardPickerPage::ParseData(const std::string& rewardTable) {
    const struct {
        const char* name;
        std::vector<int> (*offered)(const std::string& filter, std::vector<int> listed);
        Object cell;
    } kinds[] = {{"ball", OfferedBalls, ballPickerGOPrefab},
                 {"skill", OfferedSkills, skillPickerGOPrefab},
                 {"item", OfferedItems, itemPickerGoPrefab}};

    offers_ = {};
    filters_.clear();
    maxPickPerItem_ = {};
    maxPickCount_ = VazizoPom::Instance() ? VazizoPom::Instance()->GetActivePromoNumCards() : 1;
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    int total = 0;
    for (const engine::Json& entry : configuration.ParsePomRewardTable(rewardTable, pomId)) {
        const int quantity = configuration.ExtractIntFromDictionary("productQuantity", entry, 1);
        const int cards = configuration.ExtractIntFromDictionary("cardQuantity", entry, 1);
        total += quantity;
        for (ProductType type : {ball, skill, item}) {
            if (configuration.ExtractNullableString("productType", entry) != kinds[type].name) continue;
            const std::vector<int> ids =
                kinds[type].offered(configuration.ExtractNullableString("productFilter", entry),
                                    configuration.extractIntArrayFromDictionary("productList", entry));
            for (int id : ids) offers_[type].push_back({id, cards, kinds[type].cell});
            filters_.emplace_back(quantity, cards).AddIds(ids);
            maxPickPerItem_[type] += quantity;
        }
    }
    useGenericCounter_ = maxPickCount_ < total;
    if (useGenericCounter_) maxPickPerItem_[kGeneric] = maxPickCount_;
}

// --- Showing and hiding

void UIRewardPickerPage::Signal_OnShow() {
    scrollingDecided_ = false;
    while (!selections_.empty()) Deselect(selections_.back().id);
    ShowWaiting(false);
    confirmButton->interactable = false;
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Subscribe(this);

    SortOffers();
    std::vector<ScrollableAreaConfiguration> sections;
    for (ProductType type : {ball, skill, item})
        if (!offers_[type].empty()) sections.push_back(SetUpSection(type));
    std::erase_if(sections, [](const auto& section) { return !section.prefab; });
    pickerScroller->Configure(std::move(sections));
    SetUpHeader();

    const VazizoPromotions* promotions = VazizoPromotions::Instance();
    const POMBundleContainer* content = promotions ? promotions->GetPomPrefab(pomId) : nullptr;
    description->SetLocalizationId(content ? content->GetLocalizationId("Picker") : "Picker", true, true);
}

// The newest balls first, and items that the player lacks before those that he has.
void UIRewardPickerPage::SortOffers() {
    std::ranges::stable_sort(offers_[ball], std::greater(), &PickerItemData::id);
    std::ranges::stable_sort(offers_[item], {}, [](const PickerItemData& offer) {
        return std::pair(PlayerData::Instance()->OwnProduct(offer.id), offer.id);
    });
}

ScrollableAreaConfiguration UIRewardPickerPage::SetUpSection(ProductType type) {
    constexpr struct {
        const char *name, *header, *counter;
    } texts[] = {{"Balls", "", "shop_balls"},
                 {"Stats", "picker_stats_header", "skills_title"},
                 {"Items", "picker_item_header", "picker_item_header"}};

    const std::vector<PickerItemData>& offers = offers_[type];
    const bool hasOthers = std::ranges::count_if(offers_, [](const auto& list) { return !list.empty(); }) > 1;
    ScrollableAreaConfiguration section{texts[type].name};
    if (type == ball) {
        section.prefab = pickerBallSectionPrefab;
        section.data = UIPickerBallSection::PickerBallSectionData{offers, this, offers.front().xValue, poolingContainer,
                                                                  hasOthers};
    } else {
        section.prefab = genericPickerSectionPrefab;
        section.data = UIPickerGenericSection::GenericPickerData{
            offers, this, offers.front().xValue, texts[type].header, poolingContainer, hasOthers};
    }
    if (!useGenericCounter_ && (hasOthers || maxPickPerItem_[type] > 1)) {
        AddCounter(type, texts[type].counter);
        section.spacing = 50;
    }
    return section;
}

void UIRewardPickerPage::AddCounter(int index, const char* textKey) {
    if (!pickerCounterPrefab) return;
    pickerCounters_[index] = engine::World::Clone(*pickerCounterPrefab, HeaderContainer)->Get<UIPickerCounter>();
    pickerCounters_[index]->SetUp(textKey, maxPickPerItem_[index]);
}

void UIRewardPickerPage::SetUpHeader() {
    if (useGenericCounter_) AddCounter(kGeneric, "picker_item_generic");
    const bool hasCounters = std::ranges::any_of(pickerCounters_, [](const auto& counter) { return counter.Get(); });
    Show(headerWithCounters, hasCounters);
    Show(headerWithoutCounters, !hasCounters);
    if (!viewportTop_) viewportTop_ = viewportRectTransform->OffsetMax();
    viewportRectTransform->SetOffsetMax(hasCounters ? *viewportTop_ : withoutCountersStartPosition->OffsetMax());
}

void UIRewardPickerPage::OnFrame() {
    const float height = scrollingDecided_ ? 0 : pickerScroller->myScrollerContentLayout->Height();
    if (height <= 0) return;
    scrollingDecided_ = true;
    pickerScroller->SetCanScroll(viewportRectTransform->Height() <= height);
}

void UIRewardPickerPage::Signal_OnHide() {
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Unsubscribe(this);
    pickerScroller->DeleteAll();
    for (const auto& counter : std::exchange(pickerCounters_, {}))
        if (counter) counter->Owner().Destroy();
    UICustomRewardPage::Signal_OnHide();
}

// --- Picking

bool UIRewardPickerPage::IsSelected(int id) const {
    return std::ranges::find(selections_, id, &Selection::id) != selections_.end();
}

void UIRewardPickerPage::OnItemClicked(UIGenericItem& cell) {
    if (IsSelected(cell.itemId))
        Deselect(cell.itemId);
    else
        Select({cell.itemId, cell.GetWantedNextPage(), cell.GetWantedNextItem()});
    confirmButton->interactable = std::ssize(selections_) == maxPickCount_;
    UpdateCounters();
}

// If the reward's filter is full, the oldest choice in it goes; else, if all picks are used, the oldest of all.
void UIRewardPickerPage::Select(const Selection& selection) {
    int evicted = -1;
    for (FilterData& filter : filters_)
        if (filter.SelectItem(selection.id, evicted)) break;
    if (evicted != -1)
        std::erase_if(selections_, [&](const Selection& other) { return other.id == evicted; });
    else if (!selections_.empty() && std::ssize(selections_) >= maxPickCount_)
        Deselect(selections_.front().id);
    selections_.push_back(selection);
}

void UIRewardPickerPage::Deselect(int id) {
    for (FilterData& filter : filters_)
        if (filter.DeselectItem(id)) break;
    std::erase_if(selections_, [&](const Selection& selection) { return selection.id == id; });
}

void UIRewardPickerPage::UpdateCounters() {
    using Test = bool (*)(int id);
    constexpr Test counts[] = {PlayerData::ProductIsBall, PlayerData::ProductIsSkill,
                               PlayerData::ProductIsCustomizationItem, [](int) { return true; }};
    for (int i = 0; i <= kGeneric; ++i)
        if (pickerCounters_[i])
            pickerCounters_[i]->SetCurrentAmount(
                static_cast<int>(std::ranges::count_if(selections_, counts[i], &Selection::id)));
}

void UIRewardPickerPage::RequestSectionsUpdateData() {
    for (UIScrollableArea* section : pickerScroller->GetScrollableAreas())
        if (auto* updateable = dynamic_cast<UIScrollableUpdateableArea*>(section)) updateable->OnUpdateData();
}

// --- Confirming

void UIRewardPickerPage::Signal_OnConfirmReleased() {
    if (!Press()) return;
    std::vector<int> ids;
    std::string panel;
    int shownItem = -1;
    bool isMixed = false;
    for (const Selection& selection : selections_) {
        ids.push_back(selection.id);
        if (panel.empty()) panel = selection.wantedPage;
        isMixed = isMixed || (!selection.wantedPage.empty() && selection.wantedPage != panel);
        if (selection.wantedItem >= 0) shownItem = selection.wantedItem;
    }
    if (!isMixed) {
        *UIHubPage::panelToShow = panel;
        *UIHubPage::itemToShowInPanel = shownItem;
        *UIHubPage::forcePanel = true;
    }
    nextPage_ = panel.empty() ? "MainPage" : "HubPage";
    awaiting_ = StartRoutine(AwaitAnswer());
    ServerConnection::Instance()->SendPOMBagRequest(pomId, ids);
}

// If no answer has come after 10 seconds, the player may try again.
engine::Routine UIRewardPickerPage::AwaitAnswer() {
    ShowWaiting(true);
    co_await engine::RealSeconds(10);
    ShowWaiting(false);
}

void UIRewardPickerPage::ShowWaiting(bool waiting) {
    Show(confirmButton, !waiting);
    Show(loading, waiting);
}

void UIRewardPickerPage::OnBagDataResponse() {
    awaiting_.Stop();
    GameManager::GoToPage(nextPage_);
    for (const Selection& selection : selections_)
        if (PlayerData::ProductIsBall(selection.id))
            UIOpenBagPage::SendBallCollectedAchievementEvent(BallsManager::Get()->GetBall(selection.id));
}
