#include "engine/scene/Type.h"
#include "match/ObjPresenterManager.h"
#include "match/ObjPresenterTouch.h"
#include "tests/engine/UiTest.h"

namespace {

using namespace engine;

class PresenterTest : public UiTest {
protected:
    PresenterTest() {
        presenter->InitObject(figure);
        Add("turntable", {0, 0, 640, 960})->Owner().AddComponent<ObjPresenterTouch>();
    }
    float Angle() const { return figure->Rotation().EulerAngles().y; }

    ObjPresenterManager* presenter = World::Create("presenter")->AddComponent<ObjPresenterManager>();
    SceneObject* figure = World::Create("figure");
};

TEST_F(PresenterTest, ASwipeTurnsTheFigureAtEachFrameRate) {
    for (int framesPerSecond : {60, 15}) {
        presenter->ResetRotInstant();
        Flick({500, 480}, {-300, 0}, 0, framesPerSecond);
        EXPECT_GT(Angle(), 15) << framesPerSecond;
    }
}

TEST_F(PresenterTest, ALongFrameInALongSwipeTurnsTheFigureOnTheSameWay) {
    float x = 600;
    double time = 0;
    Input::Press(0, {x, 480}, time);
    auto turnIn = [&](int sixtieths) {
        const float before = Angle();
        for (int i = 0; i < sixtieths; ++i) Input::Move(0, {x -= 5, 480}, time += 1.0 / 60);
        world.Run(0, sixtieths / 60.0);
        return DeltaAngle(before, Angle());
    };
    for (int i = 0; i < 60; ++i) turnIn(1);
    EXPECT_GT(turnIn(15), 0);
}

}  // namespace
