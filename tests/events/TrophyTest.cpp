// What a trophy plays, and when.
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Content.h"
#include "events/cups/Cup3D.h"
#include "tests/support/GameTest.h"

using namespace engine;
using Override = Cup3D::OverrideType;

namespace {

class Trophy : public GameTest {
protected:
    static Cup3D& Gold() { return *World::Clone(*Content::Template("events/cups/Gold"), nullptr)->Get<Cup3D>(); }
    static Cup3D::ExternalCupEffects Confetti(SpecialEventCup cup, float startAt, float endAt) {
        return {.eventCupType = cup,
                .effects = {{.effectType = Cup3D::EffectTpye::Particle,
                             .childName = "Glory/Confetti",
                             .startAt = startAt,
                             .endAt = endAt}},
                .objects = {{Content::Template("events/cups/Glory"), ""}}};
    }
};

}  // namespace

TEST_F(Trophy, ClipsFromOutsideJoinOrReplaceItsOwn) {
    const struct {
        Override own, outside;
        float seconds;
    } cases[] = {{Override::Default, Override::Default, 3},
                 {Override::Ovveride, Override::Default, 1},
                 {Override::Ovveride, Override::Addictive, 3},
                 {Override::Ovveride, Override::Ovveride, 2}};
    for (const auto& [own, outside, seconds] : cases) {
        SceneObject& object = *World::Create("Cup");
        object.SetActive(false);
        Cup3D& cup = *object.AddComponent<Cup3D>();
        cup.animOverrideType = own;
        cup.cupSpecificAnimations = {{.duration = 1}};
        object.SetActive(true);
        cup.SetupDefaultAnimations({{.duration = 2}}, outside);
        EXPECT_EQ(cup.GetAnimationsDuration(), seconds) << NameOf(own) << " " << NameOf(outside);
    }
}

TEST_F(Trophy, AnEventsEffectPlaysOnItsCupAndWithinItsTime) {
    Cup3D& cup = Gold();
    cup.SetupOtherPlayableEffects({Confetti(SpecialEventCup::Silver, 0, 0)});
    EXPECT_EQ(cup.Owner().FindChild("Glory"), nullptr);

    cup.SetupOtherPlayableEffects({Confetti(SpecialEventCup::Gold, 1, 2)});
    cup.SetReferences();
    const ParticleSystem& confetti = *cup.Owner().FindChild("Glory/Confetti")->Get<ParticleSystem>();
    for (const auto& [time, plays] : {std::pair(0.5f, false), {1.0f, true}, {2.0f, false}, {3.0f, false}}) {
        cup.UpdateProgress(time);
        EXPECT_EQ(confetti.IsPlaying(), plays) << time;
    }
}
