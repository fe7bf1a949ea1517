// The promotions' time per frame while 100 offers wait for dates, times and events. The argument is the number of
// further offers, which are active. Limit: 0.05 ms, even in frames in which a new second begins.
#include <benchmark/benchmark.h>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "tests/promotions/engine/Configurations.h"
#include "tests/promotions/engine/SmallGame.h"

using namespace Brum_PromotionSystem::small;
using namespace configurations;

DESCRIBE(SmallPromotions) {}

static void FrameWith100WaitingOffers(benchmark::State& state, double frameSeconds) {
    const std::string waits[] = {"'startDate':'@2100-01-01'", "'startTrigger':" + On("MATCH_WON"),
                                 "'startTrigger':" + After("'years':50"),
                                 "'startTrigger':" + When("'year':2100,'month':1,'day':1,'hour':12,'minute':0")};
    std::string offers;
    for (int i = 0; i < 100 + state.range(0); ++i) {
        std::string keys = "'killTrigger':" + After("'years':60") + (i < 100 ? "," + waits[i % 4] : "");
        offers += (i ? "," : "") + Offer(engine::Str("SPECIAL_OFFER_", 100 + i), keys);
    }
    Device device{{{"Promotion", Offers({offers})}}};

    engine::TestWorld world;
    engine::ManualClock clock;
    engine::Time::UseClock(&clock);
    auto* promotions = engine::World::Create("Promotions")->AddComponent<SmallPromotions>();
    promotions->device = &device;
    promotions->OnConfigDataParsed(false);
    promotions->OnSessionStateReceived(true);
    for (auto _ : state) {
        clock.Advance(frameSeconds);
        promotions->OnFrame();
    }
    if (std::ssize(promotions->GetAllActivePromoIds()) != state.range(0)) state.SkipWithError("offers have started");
    engine::Time::UseClock(nullptr);
}
BENCHMARK_CAPTURE(FrameWith100WaitingOffers, usual, 1.0 / 60)->Arg(0)->Arg(5)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameWith100WaitingOffers, newSecond, 1.0)->Arg(0)->Arg(5)->Unit(benchmark::kMillisecond);
