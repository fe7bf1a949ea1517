#include "engine/audio/Mixer.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <future>
#include <map>
#include <thread>
#include <utility>

#include "engine/audio/Sound.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/scene/Content.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

// The device fades to a new volume, but only from one of its blocks to the next.
constexpr double kGlide = 0.04;  // seconds; a block lasts about half as long

struct Buffer {
    ALuint id = 0;
    bool beginsAloud = false;  // in the middle of a wave, as loops do: that would click
};

struct Device {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::map<const Sound*, Buffer> buffers;
    std::vector<ALuint> free, ringing;
    std::map<ALuint, double> coming, leaving;  // voices: silent until this time, then audible or free again
    double nextTry = 0;                        // seconds since startup, if none was found
    std::shared_future<void> pausing;          // or resuming
};
Device device;

template <class Function>
Function Extension(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(device.device, name));
}

const Buffer& BufferOf(const Sound& sound) {
    Buffer& buffer = device.buffers[&sound];
    if (buffer.id) return buffer;
    const std::vector<int16_t> samples = sound.Samples();
    buffer.beginsAloud = !samples.empty() && std::abs(samples[0]) > 150;
    alGetError();  // clears earlier errors
    alGenBuffers(1, &buffer.id);
    alBufferData(buffer.id, sound.Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), sound.Rate());
    if (alGetError() != AL_NO_ERROR) Log::Error(Str("The device doesn't take the sound '", sound.Name(), "'."));
    return buffer;
}

ALuint TakeVoice() {
    std::erase_if(device.ringing, [](ALuint voice) {
        ALint state = AL_STOPPED;
        alGetSourcei(voice, AL_SOURCE_STATE, &state);
        if (state == AL_PLAYING) return false;
        device.free.push_back(voice);
        return true;
    });
    ALuint voice = 0;
    if (!device.free.empty()) {
        voice = device.free.back();
        device.free.pop_back();
        return voice;
    }
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR) return 0;  // more at once than the device can play: this one isn't heard
    alSourcei(voice, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(voice, AL_ROLLOFF_FACTOR, 0);
    alSourcei(voice, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // left and right of a stereo sound stay apart
    return voice;
}

void SayNothing(const char*, int, const char*, int, const char*, ...) {}

// Without a sound card these libraries would fill the terminal with errors; our log has one line about it.
void SetUpLibraries() {
    setenv("ALSOFT_LOGLEVEL", "0", 0);
    const char* folders = getenv("XDG_CONFIG_DIRS");  // for alsoft.conf: the player's and the machine's go before ours
    setenv("XDG_CONFIG_DIRS",
           Str(folders && *folders ? folders : "/etc/xdg", ":/etc/openal:", Content::Folder()).c_str(), 1);
    void* library = dlopen("libasound.so.2", RTLD_LAZY);
    if (!library) return;
    using SetHandler = int (*)(decltype(&SayNothing));
    if (auto set = reinterpret_cast<SetHandler>(dlsym(library, "snd_lib_error_set_handler"))) set(SayNothing);
}

// Returns an empty Device if there is none. Blocks until the sound server answers.
Device OpenDevice(bool intoMemory) {
    Device opened;
    // Without the limiter, a device that takes floats would clip where many sounds meet.
    std::vector<ALCint> wishes = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, ALC_HRTF_SOFT, ALC_FALSE};
    if (intoMemory) {
        const auto open = Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
        opened.device = open ? open(nullptr) : nullptr;
        wishes.insert(wishes.end(), {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                                     ALC_FREQUENCY, Mixer::kRate});
    } else {
        opened.device = alcOpenDevice(nullptr);
    }
    wishes.push_back(0);
    if (opened.device) opened.context = alcCreateContext(opened.device, wishes.data());
    if (opened.context) return opened;
    if (opened.device) alcCloseDevice(opened.device);
    return {};
}

void CloseDevice(const Device& last) {
    if (!last.context) return;
    if (last.pausing.valid()) last.pausing.wait();
    alcDestroyContext(last.context);
    alcCloseDevice(last.device);
}

// Runs a job that waits for the sound server. That may never answer, so nobody waits for the thread.
template <class Job>
auto Aside(Job job) {
    std::packaged_task<std::invoke_result_t<Job>()> task(std::move(job));
    auto result = task.get_future();
    std::thread(std::move(task)).detach();
    return result;
}

std::future<Device> next;  // only while there is no device

// Takes the device away, so that frames make no more calls to OpenAL: they may block until it has found a device.
Device LetGo() {
    if (device.context) alcMakeContextCurrent(nullptr);
    return std::exchange(device, {});
}

bool Use(Device found) {
    device = std::move(found);
    if (device.context) return alcMakeContextCurrent(device.context);
    static bool isTold = false;
    if (!std::exchange(isTold, true)) Log::Warning("There is no device for sound.");
    return false;
}

// Skips the libraries' own clean-up at exit: a thread that is still in one of them would crash.
void EndAtOnce(int result, void*) {
    std::fflush(nullptr);
    std::_Exit(result);
}

}  // namespace

void Mixer::Open() {
    SetUpLibraries();
    FindNextDevice();
}

bool Mixer::OpenForListening() {
    return Use(OpenDevice(true));
}

bool Mixer::HasLostDevice() {
    if (device.pausing.valid() && device.pausing.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return false;  // not known before that
    ALCint isConnected = ALC_TRUE;
    if (device.context) alcGetIntegerv(device.device, ALC_CONNECTED, 1, &isConnected);
    return !isConnected;
}

void Mixer::FindNextDevice() {
    next = Aside([last = LetGo()] {
        CloseDevice(last);
        return OpenDevice(false);
    });
}

bool Mixer::TakeNextDevice() {
    if (device.nextTry > 0 && Time::SinceStartup() > device.nextTry) FindNextDevice();
    if (!next.valid() || !Workers::HasEnded(next)) return false;
    if (Use(next.get())) return true;
    device.nextTry = Time::SinceStartup() + 2;
    return false;
}

// The program may crash if it ends while OpenAL opens or closes a device, so this waits up to a second for that.
void Mixer::Close() {
    const Device last = LetGo();
    if (!last.context && !next.valid()) return;
    const auto closing =
        Aside([last, found = std::move(next)]() mutable { CloseDevice(found.valid() ? found.get() : last); });
    if (closing.wait_for(std::chrono::seconds(1)) != std::future_status::ready) on_exit(EndAtOnce, nullptr);
}

void Mixer::SetPaused(bool paused) {
    if (!device.context) return;
    const auto set = Extension<LPALCDEVICEPAUSESOFT>(paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT");
    if (!set) return;
    device.pausing = Aside([set, last = device.device, before = device.pausing] {
                         if (before.valid()) before.wait();
                         set(last);
                     }).share();
}

std::vector<float> Mixer::Listen(double seconds) {
    const int count = static_cast<int>(std::lround(seconds * kRate));
    std::vector<float> samples(static_cast<size_t>(count) * 2);
    const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    if (device.context && render) render(device.device, samples.data(), count);
    return samples;
}

void Mixer::NextFrame() {
    const double now = Time::SinceStartup();
    std::erase_if(device.coming, [&](const auto& voice) { return voice.second <= now; });
    std::erase_if(device.leaving, [&](const auto& voice) {
        if (voice.second > now) return false;
        alSourceStop(voice.first);
        device.free.push_back(voice.first);
        return true;
    });
}

void Mixer::Play(unsigned& id, const Voice& voice) {
    if (!device.context) return;
    if (voice.jumped) Silence(id);
    const bool begins = id == 0;
    if (begins && !(id = TakeVoice())) return;
    const Buffer* buffer = begins ? &BufferOf(*voice.sound) : nullptr;
    if (begins && (buffer->beginsAloud || voice.offset > 0)) device.coming[id] = Time::SinceStartup() + kGlide;
    const bool isHeard = !device.coming.contains(id) && voice.volume > 0;  // false if the volume is NaN
    alSourcef(id, AL_GAIN, isHeard ? voice.volume : 0);
    alSourcef(id, AL_PITCH, std::max(voice.pitch, 0.001f));
    alSourcei(id, AL_LOOPING, voice.loop ? AL_TRUE : AL_FALSE);
    const float angle = voice.pan * kPi / 2;
    alSource3f(id, AL_POSITION, std::sin(angle), 0, -std::cos(angle));
    if (!begins) return;
    alSourcei(id, AL_BUFFER, static_cast<ALint>(buffer->id));
    alSourcef(id, AL_SEC_OFFSET, static_cast<float>(voice.offset));
    alSourcePlay(id);
}

void Mixer::Silence(unsigned& id) {
    if (id != 0 && device.context) {
        alSourcef(id, AL_GAIN, 0);
        device.coming.erase(id);
        device.leaving[id] = Time::SinceStartup() + kGlide;
    }
    id = 0;
}

void Mixer::RingOut(unsigned& id) {
    if (id != 0 && device.context) {
        device.coming.erase(id);
        device.ringing.push_back(id);
    }
    id = 0;
}

}  // namespace engine
