#include "core/native/AlertDialog.h"

#include <deque>
#include <optional>

#include "core/native/NativeDispatcher.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/scene/PerRun.h"

using engine::PerRun;

static PerRun<AlertDialog::View> view;
static PerRun<std::optional<AlertDialog::Content>> shown;
static PerRun<std::deque<std::string>> script;

void AlertDialog::SetView(View newView) {
    *view = std::move(newView);
}
void AlertDialog::ScriptAnswer(const std::string& button) {
    script->push_back(button);
}
bool AlertDialog::IsOpen() {
    return shown->has_value();
}

static void Close() {
    bool paused = *shown && (*shown)->pausesGame;
    shown->reset();
    if (TimeManager* manager = TimeManager::Get(); paused && manager) manager->MasterSource()->Resume();
}

void AlertDialog::Open(Content content) {
    Close();
    *shown = std::move(content);
    const Content& question = **shown;
    if (TimeManager* manager = TimeManager::Instance(); question.pausesGame && manager)
        manager->MasterSource()->Pause();
    if (!script->empty()) {
        std::string answer = script->front();
        script->pop_front();
        Answer(answer);
    } else if (*view) {
        (*view)(question);
    } else {
        engine::Log::Info("Nobody was asked: " + question.message);
        Answer(question.button);
    }
}

void AlertDialog::Answer(const std::string& button) {
    if (!IsOpen()) return;
    std::string message = "alertButtonClicked|" + button;  // copied first: Close() may destroy `button`
    Close();
    NativeDispatcher::Instance()->Post(std::move(message));
}
