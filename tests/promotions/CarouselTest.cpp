#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "promotions/game/carousel/VazizoPromoCarouselItem.h"

namespace {

using Brum_PromotionSystem::Carousel;

// Is shown for 5 seconds, needs half a second to leave, and records what it does.
class NotedBadge : public VazizoPromoCarouselItem {
public:
    NotedBadge(std::string id, int priority, const Carousel& carousel, std::string& notes)
        : VazizoPromoCarouselItem(std::move(id), priority, 5, carousel, 0.5f), notes_(notes) {}

private:
    void ShowBadge(bool forward) override { Note(forward ? "+" : "-"); }
    void TriggerBadgeExitAnimation(bool forward) override { Note(forward ? ">" : "<"); }
    void HideBadge() override { Note("."); }
    void Dispose() override { Note("x"); }
    void Note(const char* what) { notes_ += engine::Str(ItemId(), what, " "); }

    std::string& notes_;
};

class OfferCarousel : public testing::Test {
protected:
    void Add(const char* id, int priority) {
        auto item = std::make_shared<NotedBadge>(id, priority, carousel, notes);
        item->SetDeactivationListener(&carousel);
        carousel.AddItem(item);
    }
    std::string After(float seconds) {
        for (; seconds > 0; seconds -= 0.25f) carousel.Update(0.25f);
        return std::exchange(notes, {});
    }
    NotedBadge& Current() { return static_cast<NotedBadge&>(*carousel.CurrentItem()); }

    std::string notes;
    Carousel carousel;
};

TEST_F(OfferCarousel, GoesRoundByPriorityAndBothWays) {
    Add("A", 10), Add("B", 5), Add("C", 10), Add("A", 99);
    carousel.Refresh();
    EXPECT_EQ(After(4.75f), "A+ ");
    EXPECT_EQ(After(0.25f), "A> ");
    EXPECT_EQ(After(11.5f), "A. C+ C> C. B+ B> B. A+ ");

    Current().RequestNextItem(false);
    EXPECT_EQ(After(0.25f), "A< ");
    Current().RequestNextItem(true);
    EXPECT_EQ(After(0.25f), "A. B- ");
    Current().PauseLogic();
    EXPECT_EQ(After(60), "");
}

TEST_F(OfferCarousel, ItemsLeaveOnceAndALoneOneStays) {
    Add("A", 2), Add("B", 1), Add("C", 0);
    carousel.RemoveItem("C");
    carousel.Refresh();
    carousel.RemoveItem("A");
    EXPECT_EQ(After(60), "Cx A+ A. Ax B+ ");

    Add("D", 0);
    carousel.Reset();
    EXPECT_EQ(After(60), "Bx Dx ");
    EXPECT_EQ(carousel.CurrentItemIndex(), -1);
}

TEST_F(OfferCarousel, AnItemThatIsLeftAloneOnItsWayOutComesBack) {
    Add("A", 1), Add("B", 0);
    carousel.Refresh();
    After(5);
    carousel.RemoveItem("B");
    carousel.Refresh();
    EXPECT_EQ(After(60), "Bx A. A+ ");
}

}  // namespace
