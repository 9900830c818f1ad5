#include "engine/ui/MoviePlayer.h"

#include <algorithm>
#include <stdexcept>

#include <stb_image.h>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/assets/AssetLoaders.h"
#include "engine/assets/Resources.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerHandler.h"
#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE_OBJECT(Movie, Asset)
DESCRIBE_COMPONENT(MoviePlayer, RawImage, FIELDS(movie, scaling))

namespace {

Asset* LoadGif(const AssetFile& file) {
    int width = 0, height = 0, count = 0, channels = 0;
    int* milliseconds = nullptr;
    stbi_uc* const bytes = stbi_load_gif_from_memory(reinterpret_cast<const stbi_uc*>(file.bytes.data()),
                                                     static_cast<int>(file.bytes.size()), &milliseconds,
                                                     &width, &height, &count, &channels, 4);
    if (bytes == nullptr) throw std::runtime_error("this is no animated GIF");
    Movie* const movie = new Movie();
    movie->width = width;
    movie->height = height;
    const auto* const pixels = reinterpret_cast<const Color32*>(bytes);
    float end = 0;
    for (int frame = 0; frame < count; ++frame) {
        end += static_cast<float>(std::max(milliseconds[frame], 10)) / 1000;
        std::vector<Color32>& turned = movie->frames.emplace_back(Movie::Frame{{}, end}).pixels;
        for (int row = height - 1; row >= 0; --row) {
            const Color32* const first = pixels + (static_cast<size_t>(frame) * height + row) * width;
            turned.insert(turned.end(), first, first + width);
        }
    }
    stbi_image_free(bytes);
    stbi_image_free(milliseconds);
    return movie;
}
const AssetLoaders::Registration<Movie> gif{".gif", &LoadGif};

// The sheet behind a movie on the whole screen.
class Cinema final : public Component, public PointerClickHandler {
public:
    void Close() {
        DestroyNow(GetObject());
        Engine::SetPaused(true);
        Engine::SetPaused(false);
    }
    void OnPointerClick(const PointerEvent&) override {
        if (control == MovieControl::CancelOnInput) Close();
    }

    MovieControl control = MovieControl::Hidden;
};

}  // namespace

void MoviePlayer::Play() {
    isPlaying = true;
    startTime = Time::UnscaledSinceStart();
    if (!movie || movie->frames.empty()) return;
    DestroyNow(picture);
    picture = Texture::Create(movie->width, movie->height);
    SetTexture(picture);
    Show(0);
}

void MoviePlayer::Show(size_t frame) {
    shown = frame;
    picture->GetPixels() = movie->frames[frame].pixels;
    picture->MarkChanged();
}

void MoviePlayer::Resize() {
    const Ref<SceneObject> parent = GetObject()->GetParent();
    if (!movie || movie->frames.empty() || !parent || !parent->HasRect()) return;
    const Vector2 own{static_cast<float>(movie->width), static_cast<float>(movie->height)};
    const Vector2 room = parent->GetRect().GetSize();
    const auto [fits, fills] = std::minmax({room.x / own.x, room.y / own.y});
    GetRect().SetAnchorMin({0.5f, 0.5f});
    GetRect().SetAnchorMax({0.5f, 0.5f});
    GetRect().SetAnchoredPosition(Vector2::zero);
    GetRect().SetSizeDelta(own * (scaling == MovieScaling::AspectFit ? fits : fills));
}

void MoviePlayer::OnUpdate() {
    if (!isPlaying) return;
    if (!movie || !picture) {
        isPlaying = false;
        Log::Error("\"" + GetName() + "\" has no movie to play");
        return failed.Raise(noMovieError, 0);
    }
    const float time = Time::UnscaledSinceStart() - startTime;
    const auto frame = std::ranges::upper_bound(movie->frames, time, {}, &Movie::Frame::end);
    isPlaying = frame != movie->frames.end();
    if (!isPlaying) return ended.Raise();
    if (const auto index = static_cast<size_t>(frame - movie->frames.begin()); index != shown) Show(index);
}

void MoviePlayer::OnDestroy() {
    RawImage::OnDestroy();
    DestroyNow(picture);
}

bool MoviePlayer::PlayFullScreen(const std::string& path, const Color& background, MovieControl control,
                                 MovieScaling scaling) {
    const Ref<Movie> movie = Resources::Load<Movie>(path);
    if (!movie) {
        Log::Error("there is no movie \"" + path + "\"");
        return false;
    }
    const Ref<SceneObject> sheet = SceneObject::CreateRectangle("Cinema");
    sheet->SurviveSceneLoads();
    sheet->AddComponent<Canvas>()->SetOrder(INT16_MAX);
    sheet->AddComponent<Image>()->SetColor(background);
    const Ref<Cinema> cinema = sheet->AddComponent<Cinema>();
    cinema->control = control;

    const Ref<MoviePlayer> player = SceneObject::CreateRectangle("Movie", sheet)->AddComponent<MoviePlayer>();
    player->movie = movie;
    player->scaling = scaling;
    player->ended.Add(Bind<&Cinema::Close>(cinema));
    player->Play();
    player->Resize();
    return true;
}

}  // namespace engine
