/*
 * Gathers the sprites of the images it finds, sorts them by size and logs them from the largest
 * down with a running sum. This happens each time the component is enabled.
 */
#include "ui/widgets/DevCheckSprite.h"

#include <algorithm>
#include <set>

#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/world/Scene.h"

DESCRIBE_COMPONENT(DevCheckSprite, Component, FIELDS())

static int32_t MemoryOf(const Ref<Sprite>& sprite) {
    // An estimate from the size of the rect, not a measured value: 64 by 32 gives 8192 bytes.
    constexpr float bytesPerPixel = 4;
    return Math::ToInt(sprite->rect.width * sprite->rect.height * bytesPerPixel);
}

void DevCheckSprite::OnEnable() {
    // A set, so that a sprite shared by several images counts once.
    std::set<Ref<Sprite>> used;
    for (const Ref<Image>& image : Scenes::FindComponents<Image>())
        if (image->GetSprite()) used.insert(image->GetSprite());
    std::vector<Ref<Sprite>> sprites(used.begin(), used.end());
    std::ranges::stable_sort(sprites, std::less(), &MemoryOf);

    Log::Info(FormatText("================ Sprite name start Count : {0}================", sprites.size()));
    int32_t total = 0;
    // Tests before it counts down, since size_t has no negative values to stop at.
    for (size_t i = sprites.size(); i-- > 0;) {
        const int32_t memory = MemoryOf(sprites[i]);
        total += memory;
        Log::Info(FormatText("{0})Sprite name: {1} || memory : {2} || memorySize :{3}", i, sprites[i]->name,
                             memory, total));
    }
    Log::Info("===================================================");
}
