#include "screens/menu/debug/AutomationHooks.h"

#include <utility>

#include "app/GameUtils.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using Automation::QAAutomation;

DESCRIBE(QAAutomation) {
    FIELDS(automationReference);
}
DESCRIBE(NativePlayerInputsTest) {
    FIELDS(playerInputs);
    METHODS(StartTouch, EndTouch);
}
DESCRIBE(CallNativeCode) {
    FIELDS(nativePlayerInputsTest);
    METHODS(ReceiveDownEvent, ReceiveUpEvent);
}

QAAutomation* QAAutomation::Instance() {
    return *engine::instanceOf<QAAutomation>;
}

void QAAutomation::OnCreate() {
    *engine::instanceOf<QAAutomation> = this;
    engine::World::Keep(*Owner().Root());
}

void NativePlayerInputsTest::StartTouch(float x, float y) {
    const UIRoot* root = UIRoot::Instance();
    if (root && (root->IngamePage->countdownStarted || UIManager::Get()->FrontPopup())) {
        lastTouchId = -1;
    } else if (!GameUtils::IsPointerOverUIObject({x, y}) && playerInputs->startTouch({x, y})) {
        lastTouchId = 0;
        prevTouchPos = {x, y};
        GameplayManager::Get()->OnStartTouch();
    }
}

void NativePlayerInputsTest::EndTouch(float x, float y) {
    if (std::exchange(lastTouchId, -1) != -1) playerInputs->endTouch({x, y});
}

std::optional<engine::Vector2> CallNativeCode::ParsePoint(std::string_view data) {
    const size_t colon = data.find(':');
    float x = 0, y = 0;
    if (colon == data.npos || !engine::Parse(data.substr(0, colon), x) || !engine::Parse(data.substr(colon + 1), y))
        return {};
    return engine::Vector2{x, engine::Screen::Size().y - y};
}

void CallNativeCode::ReceiveDownEvent(const std::string& dataReceived) {
    if (const auto point = ParsePoint(dataReceived)) nativePlayerInputsTest->StartTouch(point->x, point->y);
}

void CallNativeCode::ReceiveUpEvent(const std::string& dataReceived) {
    if (const auto point = ParsePoint(dataReceived)) nativePlayerInputsTest->EndTouch(point->x, point->y);
}

static constexpr const char* kHarnessInputClass = "com.tessaron.inputNativeLib.InputNativeBindings";

void InputNativeJavaImplementation::Tap(float x, float y) {
    engine::Log::Info("@@ #@[]#@!  Tapping!!");
    NativeCall("Tap", {x, y});
}

engine::Json InputNativeJavaImplementation::NativeCall(const std::string& methodName) {
    return NativeClass{kHarnessInputClass}.Call(methodName);
}

engine::Json InputNativeJavaImplementation::NativeCall(const std::string& methodName, const engine::JsonList& args) {
    if (args.empty() || args.size() > 4) return {};
    if (args.size() == 2) engine::Log::Info("@@ #@[]#@!  Calling native method: " + methodName);
    return NativeClass{kHarnessInputClass}.Call(methodName, args);
}
