#pragma once

#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/render/Gl.h"
#include "engine/space/PicturePass.h"

namespace engine {

class Rehearsal;
class Surface;
class TextureStore;

// Draws one picture over the whole of another, plainly or through the code of a material's shader. Code that
// does not build is logged once, and copies.
class PassPainter {
public:
    explicit PassPainter(TextureStore& textures) : textures(textures) {}

    // Only these parts of the destination, in 0..1. `depths` is what a shader gets as `_Depth`.
    void Paint(const PictureStep& step, std::span<const Rect> parts, GLuint depths);
    // Has it rehearsed before it is needed, see Rehearsal; without a material: the plain copy.
    void Prepare(const Ref<Material>& material, Rehearsal& rehearsal);
    // Draws with the code what nobody sees, on a surface or in the window. Throws when the code does not build.
    void Rehearse(const std::string& source, const Surface& from, const Surface* to);

    // For other programs that work on every pixel: their vertex shader, and the drawing itself.
    static const char* const vertexSource;
    static void CoverViewport();

private:
    struct Built {
        Built() = default;
        explicit Built(const std::string& source);

        std::unique_ptr<gl::Program> program;
        std::vector<gl::Program::Input> inputs;
    };

    const Built& Build(const Material* material);
    void Use(const Built& made, const PictureStep& step, GLuint depths);

    TextureStore& textures;
    std::map<std::string, Built> built;  // by source
    std::set<uint64_t> prepared;         // materials, by their identity
};

}  // namespace engine
