#pragma once

#include "core/Game.h"

// File extensions by kind of asset; the first of the arguments that go with an asset's name.
struct ResExtension {
    static constexpr const char* BUNDLE_PACK = "pak";
    static constexpr const char* BUNDLE_DOT_PACK = ".pak";
    static constexpr const char* PREFAB = "prefab";
    static constexpr const char* DB_SCRIPT = "bytes";
    static constexpr const char* SYNC_DATA = "bytes";
    static constexpr const char* PROJECTILE_DATA = "bytes";
    static constexpr const char* LOCALIZE_FILE = "bytes";
    static constexpr const char* UI_SPRITE = "png";
    static constexpr const char* JSON_DATA = "json";
    static constexpr const char* SOUND_EFFECT = "wav";
    static constexpr const char* TUTORIAL_DATA = "txt";
    static constexpr const char* BGM = "ogg";
    static constexpr const char* FONT = "ttf";
    static constexpr const char* ANICLIP = "anim";
};
