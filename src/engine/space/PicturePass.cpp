#include "engine/space/PicturePass.h"

#include <algorithm>
#include <utility>

#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/world/Lasting.h"

namespace engine {

DESCRIBE_COMPONENT(PicturePass, Component, FIELDS())

namespace {

constexpr int32_t framesKept = 120;

struct Loan {
    Ref<Texture> picture;
    bool isOut = true;
    int32_t idleFrames = 0;
};
std::vector<Loan> loans;
Lasting<std::pair<int32_t, int32_t>> lastScreen;
const LastingReset dropsLoans([] {
    for (const Loan& loan : loans) DestroyNow(loan.picture);
    loans.clear();
});

std::function<void(const PictureStep&)> performer;  // set while a pass runs

}  // namespace

Ref<Texture> Pictures::Borrow(int32_t width, int32_t height, TextureFormat format) {
    for (Loan& loan : loans) {
        const Ref<Texture> picture = loan.picture;
        if (loan.isOut || !picture || picture->GetFormat() != format ||
            picture->GetWidth() != std::max(width, 1) || picture->GetHeight() != std::max(height, 1))
            continue;
        loan = {picture};
        return picture;
    }
    return loans.emplace_back(Texture::CreateTarget(width, height, format)).picture;
}

Ref<Texture> Pictures::BorrowLike(const Ref<Texture>& picture) {
    return Borrow(picture->GetWidth(), picture->GetHeight(), picture->GetFormat());
}

void Pictures::GiveBack(const Ref<Texture>& picture) {
    for (Loan& loan : loans)
        if (loan.picture == picture) loan.isOut = false;
}

int32_t Pictures::GetBorrowedCount() {
    return static_cast<int32_t>(std::ranges::count(loans, true, &Loan::isOut));
}

void Pictures::DropUnused() {
    // While somebody drags the window's edge, each frame has a size of its own.
    const std::pair screen(Device::Get().screenWidth, Device::Get().screenHeight);
    const bool isResized = std::exchange(*lastScreen, screen) != screen;
    for (Loan& loan : loans)
        if (!loan.isOut && (++loan.idleFrames > framesKept || isResized)) DestroyNow(loan.picture);
    std::erase_if(loans, [](const Loan& loan) { return !loan.picture; });
}

void Pictures::Draw(const Ref<Texture>& source, const Ref<Texture>& destination,
                    const Ref<Material>& material) {
    if (!performer) return Log::Error("pictures can only be drawn inside a camera's pass");
    if (!source || !destination || !destination->IsTarget() || source == destination)
        return Log::Error("a picture can only be drawn into another one that is a target");
    performer({source, destination, material});
}

void Pictures::Copy(const Ref<Texture>& source, const Ref<Texture>& destination) {
    Draw(source, destination, nullptr);
}

std::vector<Ref<PicturePass>> Pictures::PassesOf(const Camera& camera) {
    std::vector<Ref<PicturePass>> passes = camera.GetObject()->GetComponents<PicturePass>();
    std::erase_if(passes,
                  [](const Ref<PicturePass>& pass) { return !pass->IsEnabled() || !pass->ChangesPicture(); });
    return passes;
}

void Pictures::RunPasses(const Camera& camera, const Ref<Texture>& source, const Ref<Texture>& destination,
                         const std::function<void(const PictureStep&)>& perform) {
    const std::vector<Ref<PicturePass>> passes = PassesOf(camera);
    if (passes.empty()) return perform({source, destination, nullptr});
    Ref<Texture> from = source;
    for (size_t i = 0; i < passes.size(); ++i) {
        const Ref<Texture> to = i + 1 == passes.size() ? destination : BorrowLike(source);
        bool isWritten = false;
        performer = [&](const PictureStep& step) {
            perform(step);
            isWritten |= step.destination == to;
        };
        Log::Guarded("a camera's pass", [&] { passes[i]->OnPicture(from, to); });
        performer = nullptr;
        if (!isWritten) perform({from, to, nullptr});
        if (i > 0) GiveBack(from);
        from = to;
    }
}

}  // namespace engine
