// The driver's conditions, and its steps that read, set and call by name.
#include <algorithm>
#include <cstdio>
#include <optional>

#include "engine/base/Text.h"
#include "engine/program/Driver.h"
#include "engine/scene/ContentReader.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// --- Members of components

// "Parent/Object.Component.member"; names of objects may hold dots.
struct MemberPath {
    std::string object, member;
    const TypeInfo* type = nullptr;

    static std::optional<MemberPath> Read(const std::string& path) {
        const size_t last = path.rfind('.');
        const size_t middle = last == path.npos || last == 0 ? path.npos : path.rfind('.', last - 1);
        const TypeInfo* type =
            middle == path.npos ? nullptr : TypeInfo::Find(path.substr(middle + 1, last - middle - 1));
        if (!type) return {};
        return MemberPath{path.substr(0, middle), path.substr(last + 1), type};
    }

    Component* Find(bool alsoInactive) const {
        for (const SceneObject* owner : Driver::Find(object, alsoInactive))
            for (Component* component : owner->Components())
                if (component && component->Type().IsA(*type)) return component;
        return nullptr;
    }

    Value Get(Component& component) const {
        if (const FieldInfo* field = component.Type().FindField(member)) return field->Get(&component);
        const MethodInfo* method = component.Type().FindMethod(member, false);
        if (!method || method->takesArgument)
            throw StepFailure(Str(type->Name(), " has no field or argument-free method '", member, "'"));
        return method->call(*method, component, {});
    }
};

// --- Values

// Returns a value as text. While the value doesn't exist, returns nullopt and sets the reason.
using Reading = std::function<std::optional<std::string>(std::string& reason)>;

double NumberIn(const std::string& text) {
    double number;
    if (!Parse(text, number)) throw StepFailure(Str("'", text, "' is no number"));
    return number;
}

// A value of the game, if the next word names one.
Reading ReadLiveValue(Words& words) {
    if (words.NextIsQuoted()) return {};
    if (DriverValue::All().contains(words.Peek()))
        return [name = words.Next()](std::string& reason) -> std::optional<std::string> {
            if (const Value value = DriverValue::All()[name](); !value.IsEmpty()) return value.Text();
            reason = Str("there is no ", name);
            return {};
        };
    const std::optional<MemberPath> path = MemberPath::Read(words.Peek());
    if (!path) return {};
    words.Next();
    return [path = *path](std::string& reason) -> std::optional<std::string> {
        if (Component* component = path.Find(false)) return path.Get(*component).Text();
        reason = Str("no active object '", path.object, "' has a ", path.type->Name());
        return {};
    };
}

Reading ReadOperand(Driver& driver, Words& words) {
    if (Reading live = ReadLiveValue(words)) return live;
    return [text = driver.ReadText(words)](std::string&) { return text; };
}

// Operands with + and - between them. The first may be a plain word only with `mayBeWord`: elsewhere it is a misspelt
// name.
Reading ReadSum(Driver& driver, Words& words, bool mayBeWord) {
    Reading sum = ReadLiveValue(words);
    if (!sum && !mayBeWord && !words.Peek().starts_with('$') && !words.NextIsNumber() && !words.NextIsQuoted())
        throw StepFailure(Str("'", words.Peek(), "' is no condition, no value and not Object.Component.member"));
    if (!sum) sum = ReadOperand(driver, words);
    while (const int sign = words.Take("+") ? 1 : words.Take("-") ? -1 : 0)
        sum = [sum, sign, next = ReadOperand(driver, words)](std::string& reason) -> std::optional<std::string> {
            const auto a = sum(reason), b = next(reason);
            if (!a || !b) return {};
            return ToText(NumberIn(*a) + sign * NumberIn(*b));
        };
    return sum;
}

std::string ReadValueNow(Driver& driver, Words& words) {
    std::string reason;
    const std::optional<std::string> value = ReadSum(driver, words, false)(reason);
    if (!value) throw StepFailure(reason);
    return *value;
}

// Fails if a number or a truth value is compared with anything else: `!=` would hold for every misspelt word.
bool IsSameValue(const std::string& found, const std::string& wanted, bool isText) {
    if (isText) return found == wanted;
    if (double number; Parse(found, number)) return number == NumberIn(wanted);
    auto isTruth = [](const std::string& text) { return text == "true" || text == "false"; };
    if (isTruth(found) && !isTruth(wanted)) throw StepFailure(Str("'", wanted, "' is neither true nor false"));
    return found == wanted;
}

Driver::Test ReadComparison(Driver& driver, Words& words) {
    const std::string name = words.Peek();
    const Reading left = ReadSum(driver, words, false);
    const std::string sign = words.Next();
    constexpr std::string_view signs[] = {"=", "!=", "<", "<=", ">", ">="};
    if (std::ranges::find(signs, sign) == std::end(signs))
        throw StepFailure(Str("'", sign, "' is none of = != < <= > >="));
    const bool isText = words.NextIsQuoted();
    const Reading right = ReadSum(driver, words, true);
    return [=](std::string& found) {
        const auto a = left(found), b = right(found);
        if (!a || !b) return false;
        found = Str(name, " is ", *a, ", against ", *b);
        if (sign == "=" || sign == "!=") return IsSameValue(*a, *b, isText) == (sign == "=");
        const double difference = NumberIn(*a) - NumberIn(*b);
        return difference == 0 ? sign.ends_with('=') : (difference < 0) == sign.starts_with('<');
    };
}

// --- Conditions

Driver::Test Negated(Driver::Test test) {
    return [test = std::move(test)](std::string& found) { return !test(found); };
}

Driver::Test ReadSingleCondition(Driver& driver, Words& words) {
    if (words.Take("no")) return Negated(ReadSingleCondition(driver, words));
    if (words.NextIsQuoted() || !DriverCondition::All().contains(words.Peek())) return ReadComparison(driver, words);
    const DriverCondition::Function& read = DriverCondition::All()[words.Next()];
    return read(driver, words);
}

Driver::Test ReadObjectCondition(Driver&, Words& words) {
    return [path = words.Next()](std::string& found) {
        const std::vector<SceneObject*> objects = Driver::Find(path);
        found = objects.empty() ? Str("no active object '", path, "'") : objects[0]->Path() + " is active";
        return !objects.empty();
    };
}

const DriverCondition objectCondition("object", &ReadObjectCondition);
const DriverCondition goneCondition("gone", [](Driver& driver, Words& words) {
    // A misspelt name must not count as gone.
    if (!words.AtEnd() && Driver::Find(words.Peek(), true).empty())
        throw StepFailure(Str("there is no object '", words.Peek(), "', active or not"));
    return Negated(ReadObjectCondition(driver, words));
});

const DriverCondition logCondition("log", [](Driver& driver, Words& words) {
    return [&driver, part = driver.ReadText(words)](std::string& found) {
        const bool has = driver.HasLogged(part);
        found = Str("the log has ", has ? "a" : "no", " line with '", part, "'");
        return has;
    };
});

const DriverCondition quitCondition("quit", [](Driver&, Words&) {
    return [](std::string& found) {
        found = World::IsQuitting() ? "the program has quit" : "the program runs";
        return World::IsQuitting();
    };
});

// --- Steps

const DriverStep waitStep("wait", [](Driver& driver, Words& words) {
    const Driver::Test test = driver.ReadCondition(words);
    driver.Until(words.Seconds(10), test);
});

const DriverStep expectStep("expect", [](Driver& driver, Words& words) {
    if (words.Take("error")) {  // Driver::CheckVerbs() has noted it already
        words.Next();
        return;
    }
    if (std::string found; !driver.ReadCondition(words)(found)) throw StepFailure(found);
});

const DriverStep allowStep("allow", [](Driver&, Words& words) {  // noted like `expect error`
    if (!words.Take("errors")) throw StepFailure("the step is 'allow errors'");
});

const DriverStep rememberStep("remember", [](Driver& driver, Words& words) {
    const std::string name = words.Next();
    words.Take("=");
    const std::string value = ReadValueNow(driver, words);
    driver.remembered[name] = value;
});

const DriverStep printStep("print", [](Driver& driver, Words& words) {
    std::string line = ReadValueNow(driver, words);
    while (!words.AtEnd()) line += " " + ReadValueNow(driver, words);
    std::puts(line.c_str());
    std::fflush(stdout);
});

const DriverStep setStep("set", [](Driver& driver, Words& words) {
    const std::string name = words.Next();
    const std::optional<MemberPath> path = MemberPath::Read(name);
    if (!path) throw StepFailure(Str("'", name, "' is not Object.Component.field"));
    Component* component = path->Find(true);
    if (!component) throw StepFailure(Str("no object '", path->object, "' has a ", path->type->Name()));
    words.Take("=");
    ContentReader::ChangeField(*component, path->member, driver.ReadText(words));
});

const DriverStep callStep("call", [](Driver& driver, Words& words) {
    const std::string path = words.Next();
    const size_t dot = path.rfind('.');
    if (dot == path.npos) throw StepFailure(Str("'", path, "' is not Object.Method"));
    const std::string name = path.substr(0, dot), method = path.substr(dot + 1);
    Values arguments;
    while (!words.AtEnd()) arguments.emplace_back(driver.ReadText(words));
    const Value argument = arguments.size() > 1 ? Value(arguments) : arguments.empty() ? Value() : arguments[0];

    const std::vector<SceneObject*> objects = Driver::Find(name, true);
    const auto answers = [&](const Component* component) {
        return component && component->Type().FindMethod(method, !arguments.empty());
    };
    const auto object =
        std::ranges::find_if(objects, [&](SceneObject* o) { return std::ranges::any_of(o->Components(), answers); });
    if (object == objects.end())
        throw StepFailure(objects.empty() ? Str("no object '", name, "'") : "nothing there answers to it");
    (*object)->Call(method, argument);
});

const DriverDump namedValues(10, [] {
    std::string line;
    for (const auto& [name, read] : DriverValue::All())
        if (const Value value = read(); !value.IsEmpty())
            line += Str(line.empty() ? "" : ", ", name, " ", value.Text());
    return line.empty() ? line : Str("values: ", line, "\n");
});

}  // namespace

Driver::Test Driver::ReadCondition(Words& words) {
    const Test first = ReadSingleCondition(*this, words);
    if (!words.Take("or")) return first;
    return [first, rest = ReadCondition(words)](std::string& found) {
        if (first(found)) return true;
        const std::string before = found;
        if (rest(found)) return true;
        if (found != before) found = Str(before, ", and ", found);
        return false;
    };
}

std::string Driver::ReadText(Words& words) const {
    const bool isQuoted = words.NextIsQuoted();
    const std::string word = words.Next();
    if (!isQuoted && word.starts_with('@') && translate) return translate(word.substr(1));
    if (isQuoted || !word.starts_with('$')) return word;
    const Json* value = remembered.Find(word.substr(1));
    if (!value) throw StepFailure(Str("nothing is remembered as ", word));
    return value->Text();
}

}  // namespace engine
