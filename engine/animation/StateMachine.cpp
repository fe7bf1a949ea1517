#include "engine/animation/StateMachine.h"

#include <algorithm>
#include <map>

#include "engine/animation/ClipReader.h"
#include "engine/base/Xml.h"
#include "engine/scene/Content.h"
#include "engine/scene/PerRun.h"
#include "engine/storage/Files.h"

namespace engine {

int StateMachine::Layer::Find(int hash) const {
    for (size_t i = 0; i < states.size(); ++i)
        if (states[i].nameHash == hash || states[i].pathHash == hash) return static_cast<int>(i);
    return -1;
}

int StateMachine::FindParameter(std::string_view name) const {
    for (size_t i = 0; i < parameters_.size(); ++i)
        if (parameters_[i].name == name) return static_cast<int>(i);
    return -1;
}

// --- Reading

class StateMachineReader {
public:
    StateMachineReader(StateMachine& machine, std::string_view file) : machine_(machine), file_(file) {}

    void Read(const XmlElement& root) {
        if (root.name != "machine") Fail(root, "not a machine");
        for (const auto& [name, value] : root.attributes) {
            if (name == "time" && (value == "unscaled" || value == "game"))
                machine_.unscaled_ = value == "unscaled";
            else
                Fail(root, Str("what is ", name, "='", value, "'?"));
        }
        for (const XmlElement& child : root.children) ReadParameter(child) || ReadClip(child);
        machine_.layers_.push_back({.name = "Base Layer"});
        ReadLayer(root, machine_.layers_.back());
        for (const XmlElement& child : root.children) {
            if (child.name != "layer") continue;
            machine_.layers_.push_back({.name = Text(child, "name")});
            ReadLayer(child, machine_.layers_.back());
        }
    }

private:
    using State = StateMachine::State;
    using Layer = StateMachine::Layer;
    using Transition = StateMachine::Transition;
    using Parameter = StateMachine::Parameter;

    bool Fail(const XmlElement& element, std::string_view problem) {
        return Content::Report(file_, element.line, problem);
    }
    static std::string Text(const XmlElement& element, std::string_view name) {
        const std::string* text = element.Attribute(name);
        return text ? *text : "";
    }
    template <class T>
    bool Take(const XmlElement& element, const std::string& text, T& value) {
        return engine::Parse(text, value) || Fail(element, Str("'", text, "' doesn't fit"));
    }

    bool ReadParameter(const XmlElement& element) {
        Parameter parameter{.name = Text(element, "name")};
        if (element.name == "bool")
            parameter.kind = Parameter::Kind::Bool;
        else if (element.name == "float")
            parameter.kind = Parameter::Kind::Float;
        else if (element.name == "int")
            parameter.kind = Parameter::Kind::Int;
        else if (element.name == "trigger")
            parameter.kind = Parameter::Kind::Trigger;
        else
            return false;
        bool on = false;
        if (const std::string* value = element.Attribute("value")) {
            if (parameter.kind != Parameter::Kind::Bool)
                Take(element, *value, parameter.value);
            else if (Take(element, *value, on))
                parameter.value = on;
        }
        machine_.parameters_.push_back(std::move(parameter));
        return true;
    }

    bool ReadClip(const XmlElement& element) {
        if (element.name == "clip")
            clips_.push_back(ClipReader(file_).Read(element, Text(element, "name")));
        else if (element.name != "state" && element.name != "layer" && element.name != "go")
            return Fail(element, Str("a machine has no <", element.name, ">"));
        return true;
    }

    void ReadLayer(const XmlElement& element, Layer& layer) {
        for (const XmlElement& child : element.children)
            if (child.name == "state") ReadState(child, layer);
        size_t next = 0;
        for (const XmlElement& child : element.children) {
            if (child.name == "go") ReadTransition(child, layer, layer.fromAny);
            if (child.name != "state") continue;
            for (const XmlElement& way : child.children) ReadTransition(way, layer, layer.states[next].transitions);
            ++next;
        }
        if (layer.states.empty()) Fail(element, Str("no states in ", layer.name));
    }

    void ReadState(const XmlElement& element, Layer& layer) {
        State& state = layer.states.emplace_back();
        bool mirrored = false;
        const std::string* loops = nullptr;
        for (const auto& [name, value] : element.attributes) {
            if (name == "name")
                state.name = value;
            else if (name == "tag")
                state.tag = value;
            else if (name == "clip")
                state.clip = FindClip(value);
            else if (name == "loop")
                loops = &value;
            else if (name == "mirrored")
                Take(element, value, mirrored);
            else if (name != "speed")
                Fail(element, Str("a state has no '", name, "'"));
            else if (state.speedParameter = machine_.FindParameter(value); state.speedParameter < 0)
                Take(element, value, state.speed);
        }
        state.nameHash = StateMachine::Hash(state.name);
        state.pathHash = StateMachine::Hash(Str(layer.name, ".", state.name));
        state.tagHash = StateMachine::Hash(state.tag);
        if (state.clip && mirrored) state.clip = state.clip->Mirrored();
        state.loops = state.clip && state.clip->WrapMode() == Wrap::Loop;
        if (loops) Take(element, *loops, state.loops);
        auto& clips = machine_.clips_;
        if (state.clip && std::find(clips.begin(), clips.end(), state.clip) == clips.end()) clips.push_back(state.clip);
    }

    std::shared_ptr<Clip> FindClip(const std::string& name) {
        for (const auto& clip : clips_)
            if (clip->Name() == name) return clip;
        return Clip::Find(name);
    }

    void ReadTransition(const XmlElement& element, const Layer& layer, std::vector<Transition>& transitions) {
        Transition way{.to = -1};
        for (const auto& [name, value] : element.attributes) {
            if (name == "to")
                way.to = layer.Find(StateMachine::Hash(value));
            else if (name == "after")
                Take(element, value, way.after);
            else if (name == "fade")
                Take(element, value, way.fade);
            else if (name != "if")
                Fail(element, Str("a transition has no '", name, "'"));
            else
                for (const std::string& condition : Split(value, ',')) ReadCondition(element, condition, way);
        }
        if (way.to < 0)
            Fail(element, Str("there is no state '", Text(element, "to"), "'"));
        else if (way.after < 0 && way.conditions.empty())
            Fail(element, "a transition without `if` and `after`");
        else
            transitions.push_back(std::move(way));
    }

    void ReadCondition(const XmlElement& element, std::string_view text, Transition& way) {
        StateMachine::Condition condition;
        text = Trim(text);
        condition.negated = text.starts_with('!');
        if (condition.negated) text.remove_prefix(1);
        if (size_t at = text.find_first_of(">="); at != text.npos) {
            condition.comparison = text[at];
            Take(element, std::string(text.substr(at + 1)), condition.value);
            text = text.substr(0, at);
        }
        condition.parameter = machine_.FindParameter(Trim(text));
        if (condition.parameter < 0) {
            Fail(element, Str("there is no parameter '", Trim(text), "'"));
            return;
        }
        way.conditions.push_back(condition);
        way.usesTrigger |=
            machine_.parameters_[static_cast<size_t>(condition.parameter)].kind == Parameter::Kind::Trigger;
    }

    StateMachine& machine_;
    std::string file_;
    std::vector<std::shared_ptr<Clip>> clips_;  // the machine's own
};

bool StateMachine::Exists(std::string_view name) {
    return Files::IsFile(Str(Content::Folder(), "/animations/", name, ".xml"));
}

std::shared_ptr<const StateMachine> StateMachine::Find(std::string_view name) {
    static PerRun<std::map<std::string, std::shared_ptr<const StateMachine>, std::less<>>> known;
    auto [entry, isNew] = known->try_emplace(std::string(name));
    XmlElement root;
    std::string path = Str("animations/", name);
    if (!isNew || !Content::Read(path, root)) return entry->second;
    auto machine = std::make_shared<StateMachine>();
    machine->name_ = name;
    StateMachineReader(*machine, path + ".xml").Read(root);
    return entry->second = machine;
}

}  // namespace engine
