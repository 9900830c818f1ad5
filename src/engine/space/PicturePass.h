#pragma once

#include <functional>
#include <vector>

#include "engine/space/Texture.h"
#include "engine/world/Component.h"

namespace engine {

class Camera;
class Material;

// A component on a camera's object that, while it is enabled, receives what the camera drew, its canvases
// included, and writes what is shown instead. Several work one after the other, in the object's order.
class PicturePass : public Component {
    DESCRIBED_COMPONENT
public:
    // False spares the picture this pass: for one that would only copy it.
    virtual bool ChangesPicture() const { return true; }
    // Fills `destination` by the operations of Pictures. One that fails or writes nothing counts as a copy.
    virtual void OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) = 0;
    // What it may draw with later. The drawing gets ready for it before, so that its first use holds nothing up.
    virtual std::vector<Ref<Material>> GetMaterials() const { return {}; }

protected:
    PicturePass() = default;
};

// One picture drawn over the whole of another.
struct PictureStep {
    Ref<Texture> source;
    Ref<Texture> destination;
    Ref<Material> material;  // empty: a plain copy
};

// What passes do with pictures.
class Pictures {
public:
    // A target with any content, until it is given back.
    static Ref<Texture> Borrow(int32_t width, int32_t height, TextureFormat format = TextureFormat::Bytes);
    static Ref<Texture> BorrowLike(const Ref<Texture>& picture);
    static void GiveBack(const Ref<Texture>& picture);
    static int32_t GetBorrowedCount();

    // Only inside a pass. The material's shader has the `code` that reads the source as "_MainTex".
    static void Draw(const Ref<Texture>& source, const Ref<Texture>& destination,
                     const Ref<Material>& material);
    static void Copy(const Ref<Texture>& source, const Ref<Texture>& destination);

    // For the drawing, and for tests without a screen: `perform` gets each step at once.
    static std::vector<Ref<PicturePass>> PassesOf(const Camera& camera);
    static void RunPasses(const Camera& camera, const Ref<Texture>& source, const Ref<Texture>& destination,
                          const std::function<void(const PictureStep&)>& perform);
    // Once a frame: destroys what nobody has borrowed for a while.
    static void DropUnused();
};

}  // namespace engine
