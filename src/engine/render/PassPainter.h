#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/render/Gl.h"
#include "engine/space/PicturePass.h"

namespace engine {

class Shader;
class TextureStore;

// Draws one picture over the whole of another, plainly or through the code of a material's shader. Code that
// does not build is logged once, and copies.
class PassPainter {
public:
    explicit PassPainter(TextureStore& textures) : textures(textures) {}

    // `depths` is what a shader gets as `_Depth`.
    void Paint(const PictureStep& step, GLuint depths = 0);

    // For other programs that work on every pixel: their vertex shader, and the drawing itself.
    static const char* const vertexSource;
    static void CoverViewport();

private:
    struct Built {
        std::unique_ptr<gl::Program> program;
        std::vector<gl::Program::Input> inputs;
    };

    const Built& Build(const Material* material);

    TextureStore& textures;
    std::map<std::string, Built> built;  // by source
};

}  // namespace engine
