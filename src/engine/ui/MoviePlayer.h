#pragma once

#include "engine/space/Texture.h"
#include "engine/ui/RawImage.h"
#include "engine/world/Event.h"

namespace engine {

// Moving pictures without sound, from an animated ".gif".
class Movie final : public Asset {
    DESCRIBED_OBJECT
public:
    struct Frame {
        std::vector<Color32> pixels;  // the lowest row first
        float end;                    // in seconds from the movie's beginning
    };

    int32_t width = 0;
    int32_t height = 0;
    std::vector<Frame> frames;
};

// Whether a touch ends a movie on the whole screen.
DESCRIBED_ENUM(MovieControl, uint8_t, Hidden, CancelOnInput)
// All of the movie shows, or all of the space is covered; its proportions stay.
DESCRIBED_ENUM(MovieScaling, uint8_t, AspectFit, AspectFill)

// Shows a movie once, in real time. What becomes of it is reported from a later frame, never inside Play.
class MoviePlayer final : public RawImage {
    DESCRIBED_COMPONENT
public:
    static constexpr int32_t noMovieError = 1;

    Ref<Movie> movie;
    MovieScaling scaling = MovieScaling::AspectFit;
    Event<> ended;
    Event<int32_t, int32_t> failed;  // an error code and an extra code

    void Play();    // from the beginning
    void Resize();  // into the middle of its parent, by `scaling`

    // Plays a built-in movie over everything else. When it has ended or was closed, the game hears "paused" and
    // "resumed", as if another program had been in front. False, with a log line, when there is no such movie.
    static bool PlayFullScreen(const std::string& path, const Color& background, MovieControl control,
                               MovieScaling scaling);

protected:
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void Show(size_t frame);

    bool isPlaying = false;
    float startTime = 0;
    size_t shown = 0;
    Ref<Texture> picture;
};

}  // namespace engine
