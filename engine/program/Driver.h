#pragma once
// Plays a file of plain steps on the running program, as fast as the machine can, on a clock of its own. The same file
// and seed do the same thing twice. One step a line, # starts a comment:
//
//     wait page MainPage 20          also: wait object NAME, wait text "…"; seconds at the end, 10 when left out
//     tap PlayButton                 the object of that name or path that is in front and can be touched there
//     swipe 0.50 0.15 0.58 0.62 0.2  from, to as shares of the screen (origin bottom left), seconds; one more number
//                                    bows the way so far to the right
//     run 2.5                        seconds of game time
//     key back
//     picture kick.png
//     phases kick.png 0.2 0.5 0.7    one picture of several moments, four in a row: so many seconds from now
//     measure 2.5                    runs so long, draws every frame, and tells how fast that went
//     scene gallery/Home                 that one alone, without the game around it
//     call Texts.ChangeLanguage en       a method of an object, as a button would
//     expect Ball.BallPhysics.isGoal = true   object, component, field or argument-free method; = != < >
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

class SceneObject;

class Driver {
public:
    // A test that must hold within some time: true when it does, else `reason` tells what stands in the way.
    using Condition = std::function<bool(const std::string& name, std::string& reason)>;

    // Every step until the end or the first that fails, which is logged with its line and the reason; true when all
    // held. `frame` moves the program on by so many seconds.
    static bool Play(const std::string& file, const std::function<void(double seconds)>& frame);

    // Kinds of `wait` that the layers above know, for example "page".
    static void AddCondition(std::string_view kind, Condition condition);
    // Where an object can be touched; false with the reason when something covers it or it takes no touch. Later ones
    // are asked first; an answer false with an empty reason passes the question on.
    using TouchPlace = std::function<bool(const SceneObject& object, Vector2& point, std::string& reason)>;
    static void AddTouchPlace(TouchPlace place);
};

}  // namespace engine
