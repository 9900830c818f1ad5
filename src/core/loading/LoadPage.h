#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "core/loading/LoadPageType.h"
#include "data/tables/DataRef.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"

namespace engine {
class CanvasGroup;
class Image;
class Sprite;
class Template;
class Text;
}  // namespace engine

class LocalizeString;
struct GDS_LoadingTip;

// A page that covers the screen while something loads. LoadTaskMgr makes it, opens it before the load and
// closes it afterwards. A widget that a page's template leaves out is passed over.
class LoadPage : public Component {
    DESCRIBED_COMPONENT
public:
    // True when it opens and will call the begin callback; false when it cannot be shown.
    virtual bool OpenLoadPage() { return false; }
    // Ends with the end callback.
    virtual void CloseLoadPage() { SendLoadPageEnd(); }
    virtual void SetCopyright() {}

    void SetLoadPageEventFunc(const Callback<void()>& _begin_func, const Callback<void()>& _end_func);
    void DestoryLoadPage();
    void SetActive_LoadPage(bool _active);
    void SetAlpha(float _value);
    void SetProgress(float value);  // 0 to 1

    static constexpr const char* IMAGE_LIST_COMMON_PREFAB = "LoadPageImageCommonList";

    Ref<CanvasGroup> canvasGroup;
    Ref<LocalizeString> tooltipText;
    Ref<LocalizeString> tooltipTitleText;
    Ref<Image> imageTarget;  // a page that shows a picture does not open without it
    Ref<Text> progressText;
    Ref<Image> progressBar;

protected:
    void SendLoadPageBegin() { eventLoadPageBegin(); }
    void SendLoadPageEnd() { eventLoadPageEnd(); }

    // The page alone shows the progress of the load, as long as it is enabled.
    void TakeProgress(bool on);
    // A tip for the battle that was selected, with its picture.
    void UpdateLoadingTip();
    void ClearLoadingImage();
    static std::string LoadRandomLocalToltip(const std::vector<std::string>& list);

    Callback<void()> eventLoadPageBegin;
    Callback<void()> eventLoadPageEnd;

private:
    static DataRef<GDS_LoadingTip> GetRandomToolTip();
    Ref<Sprite> LoadTipPicture(const GDS_LoadingTip& tip);

    Ref<Template> _imageList;
    Ref<Sprite> _loadingSprite;
};
