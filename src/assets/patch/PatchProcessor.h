#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Routine.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

// A scene of its own for developers: runs the patch steps without the game and shows how far they are.
class PatchProcessor : public Component {
    DESCRIBED_COMPONENT
public:
    void StartPatch();
    void OnDistroy();  // stops listening

protected:
    void OnCreate() override;

    virtual Routine OnBegin();
    virtual Routine OnEnd();
    virtual Routine OnProcess();
    virtual void OnComplete() {}
    virtual void OnNotifyDownloadBundleName(std::string) {}
    virtual void OnNotifyTotalProgress(int32_t, int32_t) {}
    virtual void OnNotifyDonwloadingBundleProgress(float, std::string) {}

    // Shown by the derived scenes.
    static void ShowTotal(const Ref<Text>& text, int32_t current, int32_t total);
    static void ShowCurrent(const Ref<Text>& text, float progress);

private:
    Routine ExecutePatch();
};

class PatchProcessor_Sample final : public PatchProcessor {
    DESCRIBED_COMPONENT
public:
    Ref<Text> txtCurJob;
    Ref<Text> txtTotalProgress;
    Ref<Text> txtCurProgress;
    Ref<Image> imgLoadTest;

protected:
    void OnStart() override { StartPatch(); }
    void OnComplete() override;  // goes on to the next scene of the build
    void OnNotifyDownloadBundleName(std::string bundlename) override;
    void OnNotifyTotalProgress(int32_t cur, int32_t total) override;
    void OnNotifyDonwloadingBundleProgress(float progress, std::string bundlename) override;
};

class PatchProccessorTest final : public PatchProcessor {
    DESCRIBED_COMPONENT
public:
    void SetTestSprite(const Ref<Sprite>& sprite);
    void OnDistroy();

    Ref<Text> txtCurJob;
    Ref<Text> txtTotalProgress;
    Ref<Text> txtCurProgress;
    Ref<Image> imgSprite;

protected:
    void OnCreate() override;
    void OnStart() override { StartPatch(); }
    Routine OnEnd() override { return TestLoadBundles(); }

private:
    Routine TestLoadBundles();
    void UpdateCurrentJob(std::string name);
    void UpdateTotalProgress(int32_t current, int32_t total);
    void UpdateCurrentProgress(float progress, std::string text);
};

// The bars of the patch scene.
class PatchUI final : public Component {
    DESCRIBED_COMPONENT
public:
    void SetTotalProgress(int32_t current, int32_t total);
    void SetTotalDownloadProgress(float value);
    void SetCurFileProgress(float progress, std::string desc);
    void SetCurrentDownloadProgress(float value);
    void SetDownloadMsg(const std::string& text);
    void SetDownloadFileName(std::string) {}

    Ref<Image> _curProgressBar;
    Ref<Text> _DownloadMsgText;
    Ref<Image> _TotalDownloadProgressBar;
    Ref<Text> _TotalDownloadPercentText;

protected:
    void OnEnable() override;
};

// Has no work of its own.
class TestCompression final : public Component {
    DESCRIBED_COMPONENT
};
