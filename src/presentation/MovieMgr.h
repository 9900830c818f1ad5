#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"
#include "engine/platform/Device.h"
#include "engine/world/Routine.h"

DESCRIBED_ENUM(MoviePlayFromType, int32_t, Logo = 0, Prologue, Replay)

namespace engine {
enum class MovieControl : uint8_t;
}
class MoiveComponet;

// What a scene binds a movie with, since its calls take one argument.
struct MovieOrder {
    DESCRIBED_RECORD
    std::string path;
    MoviePlayFromType fromType = MoviePlayFromType::Logo;
};

// Plays movies over the whole screen: the prologue in the template "FullScreen", for 30 s at most and with the
// music stopped; all others by the device's own player. Only scenes start them.
class MovieMgr : public SingletonComponent<MovieMgr> {
    DESCRIBED_COMPONENT
public:
    void MoviePluginPlay(const std::string& path, MoviePlayFromType fromType);
    // A scene can bind only its own components, so it carries an idle manager that hands the order on.
    void OnPlayMovie(const MovieOrder& order) { Instance()->MoviePluginPlay(order.path, order.fromType); }
    Routine OnProcess_MoviePlay(std::string path, MoviePlayFromType fromType);
    Routine OnProcess_MoviePlay(std::string path, bool isPrologue, MovieControl controlMode);
    Routine PlayDeviceMovie(std::string path);
    Routine PlayPlugin(std::string path);            // leaves the music stopped
    bool LoadAndShowMovie(const std::string& name);  // false: there is no template
    void UnloadMovieComponent();

    void OnEnd() { isMovie = false; }
    void OnError(int32_t code, int32_t extra);

    bool isMovie = false;
    Ref<MoiveComponet> curMovieComponet;
    bool IsEndMovie = false;

protected:
    void OnApplicationPause(bool paused) override;

private:
    int32_t _sleepTimeOut = Device::GetSleepTimeout();
    std::string beforeBgm;
};
