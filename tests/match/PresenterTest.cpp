#include "engine/scene/Type.h"
#include "match/ObjPresenterManager.h"
#include "match/ObjPresenterTouch.h"
#include "tests/engine/UiTest.h"

namespace {

using namespace engine;
using PresenterTest = UiTest;

TEST_F(PresenterTest, ASwipeTurnsTheFigureAtEachFrameRate) {
    auto* presenter = World::Create("presenter")->AddComponent<ObjPresenterManager>();
    SceneObject* figure = World::Create("figure");
    presenter->InitObject(figure);
    Add("turntable", {0, 0, 640, 960})->Owner().AddComponent<ObjPresenterTouch>();
    for (int framesPerSecond : {60, 15}) {
        presenter->ResetRotInstant();
        Flick({500, 480}, {-300, 0}, 0, framesPerSecond);
        EXPECT_GT(figure->Rotation().EulerAngles().y, 15) << framesPerSecond;
    }
}

}  // namespace
