#pragma once

#include <string>

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

DESCRIBED_ENUM(MoviePlayFromType, int32_t, Logo = 0, Prologue, Replay)

class MoiveComponet;

// Plays movies over the whole screen and gives the music back afterwards.
class MovieMgr : public SingletonComponent<MovieMgr> {
    DESCRIBED_COMPONENT
public:
    void MoviePluginPlay(const std::string& path, MoviePlayFromType fromType);
    Routine OnProcess_MoviePlay(std::string path, MoviePlayFromType fromType);
    Routine PlayDeviceMovie(std::string path);
    Routine PlayPlugin(std::string path);
    bool LoadAndShowMovie(const std::string& name);
    void UnloadMovieComponent();

    bool isMovie = false;
    Ref<MoiveComponet> curMovieComponet;
};
