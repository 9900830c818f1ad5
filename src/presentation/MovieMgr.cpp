#include "presentation/MovieMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(MovieMgr, SingletonComponent<MovieMgr>, FIELDS())

void MovieMgr::MoviePluginPlay(const std::string&, MoviePlayFromType) { NotBuilt(); }

Routine MovieMgr::OnProcess_MoviePlay(std::string, MoviePlayFromType) {
    NotBuilt();
    return {};
}

Routine MovieMgr::PlayDeviceMovie(std::string) {
    NotBuilt();
    return {};
}

Routine MovieMgr::PlayPlugin(std::string) {
    NotBuilt();
    return {};
}

bool MovieMgr::LoadAndShowMovie(const std::string&) {
    NotBuilt();
    return false;
}

void MovieMgr::UnloadMovieComponent() { NotBuilt(); }
