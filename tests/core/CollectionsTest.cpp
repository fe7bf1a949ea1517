#include <gtest/gtest.h>

#include <list>
#include <map>

#include "core/collections/ArrayExtensions.h"
#include "core/collections/Collections.h"
#include "core/collections/DictionaryExtensions.h"
#include "core/collections/EnumParser.h"
#include "core/collections/IntrusiveList.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using Texts = std::vector<std::string>;

template <class Map>
static void CheckMapOfLists() {
    Map map;
    for (bool onlyIfNotPresent : {false, true, false})
        DictionaryExtensions::AddElement(map, "a", "x", onlyIfNotPresent);
    DictionaryExtensions::AddElement(map, "a", "y");
    EXPECT_EQ(map["a"], (Texts{"x", "x", "y"}));
    EXPECT_TRUE(DictionaryExtensions::HasElement(map, "a", "y"));
    EXPECT_FALSE(DictionaryExtensions::HasElement(map, "b", "y"));
    EXPECT_EQ(DictionaryExtensions::DequeueElement(map, "a"), "x");
    DictionaryExtensions::RemoveElement(map, "a", "x");
    DictionaryExtensions::RemoveElement(map, "a", "z");
    EXPECT_EQ(map["a"], Texts{"y"});
    EXPECT_EQ(DictionaryExtensions::DequeueElement(map, "a"), "y");
    EXPECT_EQ(DictionaryExtensions::DequeueElement(map, "a"), "");
    EXPECT_TRUE(map.empty());
}

TEST(DictionaryExtensions, ListsUnderAKey) {
    CheckMapOfLists<std::map<std::string, Texts>>();
    CheckMapOfLists<engine::OrderedMap<std::string, Texts>>();
}

TEST(DictionaryExtensions, MapsUnderAKey) {
    engine::OrderedMap<std::string, std::map<int, const char*>> map;
    DictionaryExtensions::SetElement(map, "a", 1, "x");
    DictionaryExtensions::SetElement(map, "a", 2, static_cast<const char*>(nullptr));
    EXPECT_STREQ(DictionaryExtensions::GetElement(map, "a", 1), "x");
    EXPECT_EQ(DictionaryExtensions::GetElement(map, "b", 1), nullptr);
    EXPECT_TRUE(DictionaryExtensions::HasId(map, "a", 1));
    EXPECT_FALSE(DictionaryExtensions::HasId(map, "a", 2));
    DictionaryExtensions::RemoveId(map, "a", 1);
    EXPECT_EQ(map.size(), 1u);
    DictionaryExtensions::RemoveId(map, "a", 2);
    EXPECT_TRUE(map.empty());
}

TEST(DictionaryExtensions, WritesMaps) {
    engine::OrderedMap<std::string, const char*> map{{"b", "1"}, {"a", nullptr}};
    EXPECT_EQ(DictionaryExtensions::Log(map, ": ", ", ", "()"), "b: (1), a: (NULL)");
    EXPECT_EQ(DictionaryExtensions::CreateCNCSV(map, ':', ';'), "b:1;a:");
    map.clear();
    EXPECT_EQ(DictionaryExtensions::Log(map, ": ", ", ", "()"), "empty");
}

TEST(ListExtensions, InsertsAndSlices) {
    std::vector<int> list{1, 5, 7};
    EXPECT_EQ(ListExtensions::InsertSort(list, 5), 2);
    EXPECT_EQ(ListExtensions::InsertSort(list, 9), 4);
    ListExtensions::InsertIfNotPresent(list, 7);
    EXPECT_EQ(ListExtensions::Log(list, ", ", "[]"), "[1, 5, 5, 7, 9]");
    EXPECT_EQ(ListExtensions::SubList(list, -3, 2), (std::vector<int>{1, 5}));
    EXPECT_EQ(ListExtensions::SubList(list, 4, 10), std::vector<int>{9});
    EXPECT_EQ(ListExtensions::GetLastItem(std::vector<int>{}), 0);
    EXPECT_EQ(ArrayExtensions::SubArrayToString(list, 3, -1, "|"), "7|9");
}

TEST(ListExtensions, ShuffleMovesEveryElementAndRepeats) {
    std::vector<int> list{0, 1, 2, 3, 4, 5, 6}, same = list;
    ListExtensions::Shuffle(list, 77);
    ListExtensions::Shuffle(same, 77);
    EXPECT_EQ(list, same);
    for (int i = 0; i < 7; ++i) EXPECT_NE(list[i], i);

    std::list<int> linked{3, 1, 2, 2};
    Vosk::Core::Collections::Shuffle(linked);
    linked.sort();
    EXPECT_EQ(linked, (std::list<int>{1, 2, 2, 3}));
}

class Marker : public Vosk::Core::IntrusiveListNode<Marker> {};
DESCRIBE_AS("CollectionsTestMarker", Marker) {}

TEST(IntrusiveList, LinksAndUnlinks) {
    engine::TestWorld world;
    engine::SceneObject* object = engine::World::Create("markers");
    Marker* items[4];
    for (Marker*& item : items) item = object->AddComponent<Marker>();
    auto& [a, b, c, d] = items;

    Vosk::Core::IntrusiveList<Marker> list;
    auto order = [&] {
        std::vector<Marker*> all(static_cast<size_t>(list.Count()));
        list.CopyTo(all, 0);
        return all;
    };
    EXPECT_FALSE(list.Remove(a));
    for (Marker* item : items) list.Add(item);
    EXPECT_TRUE(list.Remove(b));
    EXPECT_TRUE(list.Remove(d));
    list.Add(b);
    EXPECT_EQ(order(), (std::vector<Marker*>{a, c, b}));
    EXPECT_EQ(list.Tail(), b);
    int calls = 0;
    list.ForEach([&](Marker* item) {  // elements may be removed before it is their turn
        ++calls;
        list.Remove(item);
        list.Remove(c);
    });
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(list.Count(), 0);
    EXPECT_EQ(list.Head(), nullptr);

    for (Marker* item : {a, b, c}) list.Add(item);
    b->DestroyNow();
    EXPECT_FALSE(list.Contains(c));  // out of reach after the destroyed one
    a->DestroyNow();
    list.Add(d);
    EXPECT_TRUE(list.Contains(d));
    list.Clear();
    EXPECT_EQ(list.Tail(), nullptr);
}
