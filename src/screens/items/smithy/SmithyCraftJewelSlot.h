#pragma once

#include <optional>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class WidgetAnimator;
}  // namespace engine

class GrayUI;
class LocalizeString;
class SmithyCraftJewelMaterial;
class SmithyCraftJewelWindow;
class StandardItemSlot;
struct GDS_ItemCraftMaterial;
struct ReplyOutcome;

// The synthesis panel: one recipe for a jewel or a material, and how often to make it. There is no queue; the
// request follows a short animation, and its reply brings the result.
class SmithyCraftJewelSlot : public Component {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(Calculate, int32_t, Plus = 0, Minus, Max, Refresh)

    void SetCraftInfo(DataRef<GDS_ItemCraftMaterial> script);
    void RefreshData();  // the number stays, as far as it can still be made
    void OnCraftCalculate(Calculate type);
    void OnRequestCraft();
    void SendConfirmed();  // without waiting for the end of the animation; nothing when none plays
    void Release();

private:
    struct Order {
        int32_t craftid;
        int32_t count;
    };

    void SetCount(int32_t count);
    const char* WhyNot() const;  // a text key; null when it can be made
    void SetButtonGray();
    Routine StartCombine();
    void RecvPacketStart(const ReplyOutcome& reply);

    Ref<SmithyCraftJewelWindow> _window;
    Ref<StandardItemSlot> _itemSlot;  // the result
    Ref<LocalizeString> _itemName;
    Ref<SmithyCraftJewelMaterial> _material1;
    Ref<Image> buttonImg;
    Ref<Sprite> enableSprite, disalbeSprite;
    Ref<GrayUI> minusBg, plusBg, maxBg;
    Ref<WidgetAnimator> _combineAnim;
    Ref<SceneObject> _emptyNote;  // while no recipe is chosen

    DataRef<GDS_ItemCraftMaterial> _script;
    int32_t _multicraft = 0;
    std::optional<Order> _confirmed;  // while the animation plays; the panel may show another recipe by then
};
