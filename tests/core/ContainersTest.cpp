#include <gtest/gtest.h>

#include <map>

#include "core/collections/BinaryHeap.h"
#include "core/collections/Hash.h"
#include "core/collections/Interval.h"
#include "core/collections/RandomSet.h"
#include "core/collections/RNG.h"

namespace Vosk::Core {

using Edges = Hash<std::string>;

static std::vector<std::string> Under(Edges& hash, uint64_t key) {
    std::vector<std::string> values;
    Edges::Iterator it;
    for (bool found = hash.GetFirst(key, it); found; found = hash.GetNext(it)) values.push_back(it.GetValue());
    return values;
}

TEST(Hash, KeepsSeveralValuesUnderAKey) {
    Edges hash;
    Edges::Iterator it;
    EXPECT_FALSE(hash.GetFirst(1, it));
    EXPECT_FALSE(it.IsValid());
    hash.Add(1, "a");
    hash.Add(1, "b");
    hash.Add(11, "c");  // in the same bucket
    EXPECT_EQ(Under(hash, 1), (std::vector<std::string>{"b", "a"}));
    EXPECT_EQ(Under(hash, 11), (std::vector<std::string>{"c", "b", "a"}));
    hash.Set(1, "B");
    hash.Set(~uint64_t{0}, "far");
    EXPECT_EQ(hash.Count(), 4);

    ASSERT_TRUE(hash.GetFirst(1, it) && hash.GetNext(it));
    it.SetValue("A");
    EXPECT_EQ(hash[0], "A");
    hash.Remove(it);
    EXPECT_EQ(hash[0], "far");  // the last one moves to the free place
    hash.RemoveAll(1);
    EXPECT_FALSE(hash.Has(1));
    EXPECT_TRUE(hash.Has(11) && hash.Has(~uint64_t{0}));
}

TEST(Hash, AgreesWithAMultimap) {
    Hash<int> hash;
    std::multimap<uint64_t, int> expected;
    engine::Random random(5);
    for (int step = 0; step < 3000; ++step) {
        uint64_t key = random.Next() % 200 * 0x0123456789ABCDEFu;
        if (random.Range(0, 3) > 0) {
            hash.Add(key, step);
            expected.emplace(key, step);
        } else {
            hash.RemoveAll(key);
            expected.erase(key);
        }
    }
    ASSERT_EQ(hash.Count(), static_cast<int>(expected.size()));
    for (const auto& [key, value] : expected) {
        Hash<int>::Iterator it;
        bool found = hash.GetFirst(key, it);
        while (found && it.GetValue() != value) found = hash.GetNext(it);
        EXPECT_TRUE(found);
    }
}

TEST(BinaryHeap, GivesTheSmallestFirstAlsoAfterEdits) {
    BinaryHeap<int> heap;
    for (int value : {5, 3, 8, 1, 9, 2}) heap.Push(value);
    heap.SetItem(heap.Count() - 1, 0);
    EXPECT_EQ(heap.Peek(), 0);
    heap.RemoveAt(0);
    heap.Insert(4, heap.Count());
    std::vector<int> order;
    while (heap.Count() > 0) order.push_back(heap.Pop());
    EXPECT_TRUE(std::is_sorted(order.begin(), order.end()));
    EXPECT_EQ(order.size(), 6u);
    EXPECT_NE(order[0], 0);

    auto byTens = [](int a, int b) { return a / 10 < b / 10; };
    BinaryHeap<int, decltype(byTens)> ties(1, byTens);
    for (int value : {11, 12, 13, 14}) ties.Push(value);
    std::string popped;
    while (ties.Count() > 0) popped += engine::Str(ties.Pop(), " ");
    EXPECT_EQ(popped, "11 14 13 12 ");  // the same order among equals in every build
}

TEST(Interval, HoldsClampsAndMerges) {
    auto range = Interval<float>::Create(1, 5);
    EXPECT_TRUE(range.IsInRange(1) && range.IsInRange(4.9f) && !range.IsInRange(5));
    EXPECT_EQ(range.Clamp(7), 5);
    EXPECT_EQ(range.Clamp(-2), 1);
    EXPECT_EQ(Interval<float>::Merge(range, Interval<float>::Create(4, 9)).ToString(), "[1, 9]");
    EXPECT_EQ(Interval<float>::Merge(range, Interval<float>::CreateLowerBound(2)).ToString(), "[1, +Inf]");
    EXPECT_THROW(Interval<float>::Merge(range, Interval<float>::Create(6, 7)), std::invalid_argument);
    auto all = Interval<float>::CreateNoBounds();
    EXPECT_TRUE(all.Overlaps(range) && range.Overlaps(Interval<float>::Create(5, 6)));
    EXPECT_FALSE(all.Overlaps(all));
}

struct Store {
    std::map<std::string, int> values;
    int GetInt(const std::string& key, int otherwise) const { return values.count(key) ? values.at(key) : otherwise; }
    void SetInt(const std::string& key, int value) { values[key] = value; }
};

TEST(RandomSet, HandsOutEveryShareAndGoesOnWhereItWas) {
    std::vector<VoskTuple<char, float>> shares{{'a', 0.5f}, {'b', 0.25f}, {'c', 0.0005f}};
    Store store;
    RandomSet<char> set(shares, 8);
    EXPECT_EQ(set.Values(), (std::vector<char>{'a', 'a', 'a', 'a', 'b', 'b'}));
    set.LoadData(store, "bag_");
    std::vector<char> bag(6);
    set.GetNextRandomValues(bag);
    EXPECT_EQ(std::count(bag.begin(), bag.end(), 'b'), 2);

    set.GetNextRandomValue();
    set.SaveData(store, "bag_");
    RandomSet<char> next(shares, 8);
    next.LoadData(store, "bag_");
    for (int i = 0; i < 5; ++i) EXPECT_EQ(next.GetNextRandomValue(), set.GetNextRandomValue());

    std::vector<char> different(2);
    for (int i = 0; i < 10; ++i) {
        set.GetNextRandomValues(different, true);
        EXPECT_NE(different[0], different[1]);
    }
    set.GetNextRandomValues(bag, true);  // more than there are: ends all the same
}

TEST(RNG, GathersAroundTheMean) {
    RNG::SetSeed(0);
    double sum = 0, squares = 0;
    for (int i = 0; i < 10000; ++i) {
        double value = RNG::snd();
        sum += value;
        squares += value * value;
    }
    EXPECT_NEAR(sum / 10000, 0, 0.05);
    EXPECT_NEAR(squares / 10000, 1, 0.05);
    EXPECT_EQ(RNG::GetInt(10, 0), 10);
}

}  // namespace Vosk::Core
