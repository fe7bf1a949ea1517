#include "engine/scene/Type.h"
#include "engine/ui/controls/ScrollView.h"
#include "tests/engine/UiTest.h"
#include "ui/scrollers/PoolingScroller.h"

namespace {

using namespace engine;

int made = 0;
class Prize : public PoolingSliderEntry {
public:
    Prize() { ++made; }
    void SetValues(const std::any& content, int) override { value = std::any_cast<int>(content); }
    int value = 0;
};
DESCRIBE_AS("TestPrize", Prize, PoolingSliderEntry) {}

// Entries of 100 units, a step of 80 from one to the next, in a view of 400.
TEST_F(UiTest, OverlappingEntriesComeAndGoWithTheView) {
    canvas->Owner().SetActive(false);
    SceneObject& view = Add("view", {0, 0, 400, 400})->Owner();
    auto* content = World::Create("content", &view)->AddComponent<RectTransform>();
    content->SetAnchorSpan({{0, 1}, {1, 1}});
    auto* list = view.AddComponent<PoolingScroller>();
    list->scrollerContent = &content->Owner();
    list->waitingElementsContainer = World::Create("waiting", &view);
    list->waitingElementsContainer->AddComponent<RectTransform>();
    list->overlapAmount = {0, 20};
    list->offset = 100;
    SceneObject* entry = World::Create("entry");
    entry->SetActive(false);
    auto* rect = entry->AddComponent<RectTransform>();
    rect->SetAnchorSpan({{0, 1}, {0, 1}});
    rect->SetSizeDelta({400, 100});
    list->entryPrefab = entry->AddComponent<Prize>();
    canvas->Owner().SetActive(true);

    std::vector<std::any> values;
    for (int i = 0; i < 1000; ++i) values.emplace_back(i * 10);
    list->Populate(values, 1000);
    EXPECT_EQ(content->Height(), 100 + 999 * 80);
    made = 0;
    int out = 0, in = 0;
    list->ElementIsOutListeners.Add([&](PoolingSliderEntry*) { ++out; });
    list->ElementIsInListeners.Add([&](PoolingSliderEntry*) { ++in; });
    for (int step = 0; step <= 900; ++step) {
        content->SetAnchoredY(static_cast<float>(step) * 80);
        list->Signal_OnValueChanged({});
    }
    EXPECT_LE(made, 2);
    EXPECT_EQ(out - in, 8 - static_cast<int>(list->Active().size()));
    EXPECT_LE(in, 905);  // each once
    std::string shown;
    for (SceneObject* child : content->Owner().Children()) {
        auto* seen = child->Get<Prize>();
        shown += Str(seen->value, " ");
        EXPECT_EQ(RectTransform::Of(*child)->AnchoredPosition().y, -80.0f * static_cast<float>(seen->Index));
    }
    EXPECT_EQ(shown, "9040 9030 9020 9010 9000 8990 ");  // the first one in front

    list->Populate({1, 2, 3}, 3);
    made = 0;
    content->SetAnchoredY(200);
    list->Signal_OnValueChanged({});
    EXPECT_EQ(list->Active().size(), 3u);
    EXPECT_EQ(made, 0);
}

}  // namespace
