#include <string>

#include "engine/assets/AssetLoaders.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/space/AnimationClip.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/PostProcessing.h"
#include "engine/space/Shader.h"

// Meshes, materials, shaders and clips as people write them: one described field a line, with the values of
// scene files. A mesh:
//
//     parts = [(size=(1 2 1) color=#c08040)  (form=Ball position=(0 1.5 0) bone=head)]
//
// and a clip:
//
//     length = 0.8
//     loops = true
//     tracks = [(path=head value=Angles keys=[(0 (0 0 0)) (0.4 (0 20 0)) (0.8 (0 0 0))])]
namespace engine {

namespace {

template <class T> Asset* LoadText(const AssetFile& file) {
    T* const asset = new T();
    SceneBuilder(std::string(file.name), &file.source).ReadAsset(file.bytes, *asset);
    return asset;
}

const AssetLoaders::Registration<Mesh> meshes{".mesh", &LoadText<Mesh>};
const AssetLoaders::Registration<Material> materials{".material", &LoadText<Material>};
const AssetLoaders::Registration<Shader> shaders{".shader", &LoadText<Shader>};
const AssetLoaders::Registration<PostProcessingProfile> profiles{".profile",
                                                                 &LoadText<PostProcessingProfile>};
const AssetLoaders::Registration<AnimationClip> clips{".anim", &LoadText<AnimationClip>};

}  // namespace

}  // namespace engine
