#include <gtest/gtest.h>

#include "core/behaviourtree/BehaviorTree.h"
#include "core/behaviourtree/BehaviorTreeCell.h"
#include "core/events/EventsDispatcher.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace {

class Subscriber : public engine::Component {
public:
    std::string heard;
    void Nothing() { heard += "."; }
    void Number(int n) { heard += engine::ToText(n); }
    void Text(const std::string& text, float f) { heard += engine::Str(text, f); }
    void Leave(int) { EventsDispatcher::Get().Unsubscribe("leave", this, &Subscriber::Leave); }
};
DESCRIBE(Subscriber) {}

}  // namespace

TEST(EventsDispatcher, ReachesThoseWhoComeEarlyAndLate) {
    engine::TestWorld world;
    engine::SceneObject* object = engine::World::Create("ears");
    Subscriber *first = object->AddComponent<Subscriber>(), *second = object->AddComponent<Subscriber>();
    auto& events = EventsDispatcher::Get();

    events.Invoke("late", 1);
    events.Invoke("late", 2);
    events.Subscribe("late", first, &Subscriber::Number);
    events.Subscribe("late", second, &Subscriber::Number);
    events.Subscribe("late", second, &Subscriber::Number);
    events.Subscribe("late", second, &Subscriber::Nothing);  // another event: it has no argument
    events.Invoke("late", 3);
    EXPECT_EQ(first->heard, "13");
    EXPECT_EQ(second->heard, "113");

    events.Unsubscribe("late", second, &Subscriber::Number);
    events.Invoke("late", 4);
    first->DestroyNow();
    events.Invoke("late", 5);
    EXPECT_EQ(second->heard, "113");

    events.Subscribe("text", second, &Subscriber::Text);
    events.Invoke("text", "x", 0.5f);
    EXPECT_EQ(second->heard, "113x0.5");
    events.Subscribe("leave", second, &Subscriber::Leave);
    events.Invoke("leave", 1);

    events.Invoke("old");
    engine::World::Clear();  // a new run knows nothing of it
    Subscriber* third = engine::World::Create("ears")->AddComponent<Subscriber>();
    EventsDispatcher::Get().Subscribe("old", third, &Subscriber::Nothing);
    EXPECT_EQ(third->heard, "");
}

TEST(BehaviorTree, RemembersWhatMayFollow) {
    engine::TestWorld world;
    auto* tree = engine::World::Create("tree")->AddComponent<BehaviourTree::BehaviorTree>();
    auto *start = tree->AddCell("start"), *run = tree->AddCell("run"), *jump = tree->AddCell("jump");
    start->id = 1, run->id = 2, jump->id = 3;
    tree->AddConnection("start", "run");
    tree->AddConnection(1, 3);
    tree->AddConnection(1, 3);
    tree->AddConnection("start", "nobody");
    EXPECT_EQ(start->CellsToGoTo, (std::vector<int>{2, 3}));
    EXPECT_EQ(start->defaultNextCell, 2);

    start->SetNextCellPosition(5);
    EXPECT_EQ(start->nextCell, 3);
    start->SetNextCell(*start);
    EXPECT_EQ(start->nextCell, -1);
    run->SetNextCellPosition(0);
    EXPECT_EQ(run->nextCell, -1);
    EXPECT_EQ(tree->GetCells({3, 3, 9}).size(), 2u);

    start->SetNextCell(2);
    tree->RemoveCell("run");
    EXPECT_EQ(tree->GetCell("run"), nullptr);
    EXPECT_EQ(start->CellsToGoTo, std::vector<int>{3});
    EXPECT_EQ(start->defaultNextCell, 3);
    EXPECT_EQ(start->nextCell, 3);
}
