#pragma once
// For a test harness on a phone: it sends touches to the game, and labels tell the copies of the game apart.
#include <optional>
#include <string>
#include <string_view>

#include "core/native/AndroidNativePlugins.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class PlayerInputs;

namespace Automation {

class QAAutomation : public engine::Component {
public:
    engine::Ref<engine::SceneObject> automationReference;

    static QAAutomation* Instance();  // or nullptr
    engine::SceneObject* GetAutomationReference() const { return automationReference; }
    void OnCreate() override;
};

}  // namespace Automation

// Lets the harness swipe for the striker. Points are pixels from the lower left corner.
class NativePlayerInputsTest : public engine::Component {
public:
    engine::Ref<PlayerInputs> playerInputs;
    int lastTouchId = -1;  // -1: no finger is down
    engine::Vector2 prevTouchPos;

    void StartTouch(float x, float y);
    void EndTouch(float x, float y);
};

// Receives the harness's messages: "x:y" in pixels from the upper left corner.
class CallNativeCode : public engine::Component {
public:
    engine::Ref<NativePlayerInputsTest> nativePlayerInputsTest;

    void ReceiveDownEvent(const std::string& dataReceived);
    void ReceiveUpEvent(const std::string& dataReceived);
    static std::optional<engine::Vector2> ParsePoint(std::string_view data);
};

class InputNativeImplementationInterface {
public:
    virtual ~InputNativeImplementationInterface() = default;
    virtual void Tap(float x, float y) = 0;
};

// Calls throw if the phone's side fails.
class InputNativeJavaImplementation : public InputNativeImplementationInterface {
public:
    void Tap(float x, float y) override;
    static engine::Json NativeCall(const std::string& methodName);
    static engine::Json NativeCall(const std::string& methodName, const engine::JsonList& args);  // one to four `args`
};

class GlobalIdNativeLabelImplementationInterface {
public:
    virtual ~GlobalIdNativeLabelImplementationInterface() = default;
    virtual void Init() = 0;
    virtual void CreateAutomationLabel(int clientId) = 0;
    virtual std::string GetGlobalId() = 0;
    virtual void SetConnected(int clientId) = 0;
    virtual void SetDisconnected(int clientId) = 0;
    virtual void RemoveAutomationLabel(int clientId) = 0;
};

class GlobalIdNativeLabelJavaImplementation : public GlobalIdNativeLabelImplementationInterface {
public:
    void Init() override { labels_.Call("Init"); }
    void CreateAutomationLabel(int clientId) override { labels_.Call("CreateAutomationLabel", {clientId}); }
    std::string GetGlobalId() override { return labels_.Call("GetGlobalId").Text(); }
    void SetConnected(int clientId) override { labels_.Call("SetConnected", {clientId}); }
    void SetDisconnected(int clientId) override { labels_.Call("SetDisconnected", {clientId}); }
    void RemoveAutomationLabel(int clientId) override { labels_.Call("RemoveAutomationLabel", {clientId}); }

private:
    NativeClass labels_{"com.tessaron.automationLabelLib.AutomationLabelBindings"};
};
