#include "gallery/GalleryFiller.h"

#include "app/LocalizationManager.h"
#include "core/text/StringUtils.h"
#include "economy/balls/BallObj.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/scrollers/ContentPagerUI.h"
#include "ui/scrollers/ContentScrollerUI.h"
#include "ui/scrollers/PoolingScroller.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/scrollers/SScrollerItemFocus.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/scrollers/UIScrollableArea.h"
#include "ui/scrollers/UISliderComponent.h"
#include "ui/scrollers/ViewPager.h"
#include "ui/scrollers/ViewPagerPage.h"
#include "ui/scrollers/WindowedList.h"

using engine::SceneObject;

DESCRIBE(GalleryFiller) {
    FIELDS(count, first, entry);
    METHODS(TurnPage);
}

static void Write(const SceneObject& row, std::string_view child, const std::string& text) {
    SceneObject* object = row.FindChild(child);
    if (auto* field = object ? object->Get<engine::Text>() : nullptr) field->SetText(text);
}

static void Paint(const SceneObject& row, std::string_view child, const std::string& sprite) {
    SceneObject* object = row.FindChild(child);
    if (auto* image = object ? object->Get<engine::UIImage>() : nullptr) image->SetSprite(engine::Sprite::Find(sprite));
}

static void ShowPlayer(const SceneObject& row, int index, bool isOwn) {
    static const char* const medals[] = {"ui/MedalGold", "ui/MedalSilver", "ui/MedalBronze"};
    auto* texts = LocalizationManager::Instance();
    Write(row, "Rank", engine::Str(index + 1));
    Write(row, "Name", texts ? texts->GetLocaleString(engine::Str("gallery_player", index % 5 + 1)) : "");
    Write(row, "Value", Vosk::Core::StringUtils::FormatGroupSeparator(300000 - index * 47));
    if (auto* ground = row.Get<engine::UIImage>())
        ground->SetColor(isOwn ? engine::Color{1, 0.88f, 0.54f, 1} : engine::Color::White());
    bool wins = index < 3;
    if (wins) Paint(row, "Medal", medals[index]);
    if (SceneObject* medal = row.FindChild("Medal")) medal->SetActive(wins);
    if (SceneObject* rank = row.FindChild("Rank")) rank->SetActive(!wins);
}

static void ShowThing(const SceneObject& card, int index) {
    static const char* const things[] = {"ui/Ball", "ui/Kit", "ui/Gloves", "ui/Cup", "ui/Present", "ui/icon_bag_vip"};
    Paint(card, "Picture", things[index % 6]);
    Write(card, "Name", engine::Str(index + 1));
}

// --- Components that the lists need on their entries

namespace {

constexpr int kOwnPlace = 17;

class GalleryRow : public UI::SmartScroller::SScrollItem {
public:
    void OnItemIndexChanged(int index) override {
        SScrollItem::OnItemIndexChanged(index);
        ShowPlayer(Owner(), index, index == kOwnPlace);
    }
};
DESCRIBE(GalleryRow, UI::SmartScroller::SScrollItem) {}

class GalleryPrize : public PoolingSliderEntry {
public:
    void SetValues(const std::any&, int index) override { ShowPlayer(Owner(), index, false); }
};
DESCRIBE(GalleryPrize, PoolingSliderEntry) {}

class GalleryPage : public ViewPagerPage {
public:
    void OnCreate(const engine::Rect&) override {}
    void OnShowPage(int index, const std::any&) override { ShowThing(Owner(), index); }
};
DESCRIBE(GalleryPage, ViewPagerPage) {}

class GalleryBall : public engine::Component {
public:
    void Setup(std::shared_ptr<BallObj> ball, bool, bool) { ShowThing(Owner(), ball->ID); }
};
DESCRIBE(GalleryBall) {
    METHODS(Setup);
}

// A section of a UIRoyaleScroller. Its cards are part of its template.
class GallerySection : public UIScrollableArea {
public:
    void OnCreate(const std::any& data, UIRoyaleScroller&) override {
        Write(Owner(), "Title/tfTitle", engine::Str(std::any_cast<int>(data) + 1));
    }
    void OnRefreshData(const std::any&) override {}
    bool OnInstantiate(int) override { return true; }
    bool OnShow(int) override { return true; }
    void OnHide() override {}
    void OnDestroy() override {}
    void OnScroll(float, float) override {}
};
DESCRIBE(GallerySection, UIScrollableArea) {}

}  // namespace

void GalleryFiller::TurnPage() {
    auto turn = [this] { ShowThing(*entry, ++first); };
    Get<ContentPagerUI>()->ChangePage(turn, first + 1);
}

void GalleryFiller::OnStart() {
    std::vector<std::any> numbers;
    for (int i = 0; i < count; ++i) numbers.emplace_back(i);
    if (auto* list = Get<WindowedList>()) {
        int own = first - 20;
        auto show = [own](SceneObject& shown, int index) { ShowPlayer(shown, index, index == own); };
        for (SceneObject* pinned : {list->pinnedTop.Get(), list->pinnedBottom.Get()})
            if (pinned) show(*pinned, own);
        list->BeginFill(show);
        StartRoutine(list->Fill(count, first));
        list->Pin(own);
    } else if (auto* carousel = Get<ScrollerController>()) {
        carousel->SetScrollActualItemIdx(first);
    }
    if (auto* strip = Get<UI::SmartScroller::SScrollerItemFocus>())
        strip->FocusOn(kOwnPlace, 1, 0.5f);
    else if (auto* list = Get<UI::SmartScroller::SScrollerController>())
        list->Setup(entry->Get<GalleryRow>(), count, first, 0);
    if (auto* list = Get<PoolingScroller>()) list->Populate(numbers, count);
    if (auto* pager = Get<ViewPager>()) pager->Setup(numbers, first);
    if (auto* cups = Get<UISliderComponent>()) {
        static const engine::Color colors[] = {
            {0.17f, 0.56f, 0.95f, 1}, {0.63f, 0.36f, 0.96f, 1}, {0.96f, 0.28f, 0.36f, 1}};
        std::vector<UISliderElementContent> won;
        for (int i = 0; i < count; ++i)
            won.push_back({engine::Sprite::Find("ui/Cup"), i + 1, colors[i % 3], i % 3 == 2});
        cups->Populate(won, count);
        cups->StartLightAnimation();
    }
    if (auto* grid = Get<ContentScrollerUI>()) {
        ContentScrollerUI::Balls balls;
        for (int i = 0; i < count; ++i) balls.push_back(std::make_shared<BallObj>(BallObj{.ID = i}));
        grid->Setup(balls, balls[static_cast<size_t>(first)], 0.1f);
    }
    if (auto* scroller = Get<UIRoyaleScroller>()) {
        std::vector<ScrollableAreaConfiguration> sections;
        for (int i = 0; i < count; ++i) sections.push_back({engine::Str(i), entry->Get<UIScrollableArea>(), i, 20});
        scroller->Configure(sections, engine::Str(first));
    }
}
