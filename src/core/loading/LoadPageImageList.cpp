#include "core/loading/LoadPageImageList.h"

#include <algorithm>

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "engine/Random.h"
#include "engine/space/Sprite.h"

DESCRIBE_COMPONENT(LoadPageImageList, Component, FIELDS(imageNameList))

Ref<Sprite> LoadPageImageList::LoadRandomSprite() {
    return LoadSprite(Random::Range(0, static_cast<int32_t>(imageNameList.size())));
}

Ref<Sprite> LoadPageImageList::LoadSprite(int32_t _index) {
    if (_index < 0 || _index >= static_cast<int32_t>(imageNameList.size())) return nullptr;
    return ResourceMgr::Instance()->LoadAsset<Sprite>(
        AssetBundleType::LoadPage, imageNameList[static_cast<size_t>(_index)], {ResExtension::UI_SPRITE});
}

Ref<Sprite> LoadPageImageList::LoadImageSprite(const std::string& path) {
    const auto found = std::ranges::find(imageNameList, path);
    return found == imageNameList.end() ? nullptr
                                        : LoadSprite(static_cast<int32_t>(found - imageNameList.begin()));
}
