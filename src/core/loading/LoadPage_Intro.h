#pragma once

#include <string>
#include <vector>

#include "core/loading/LoadPage.h"

// The page over the title art while the game starts: what it does at the moment, and how far the download is.
class LoadPage_Intro : public LoadPage {
    DESCRIBED_COMPONENT
public:
    bool OpenLoadPage() override;
    void CloseLoadPage() override;
    void SetCopyright() override;

    void SetDescription(std::string desc);
    void SetDownloadProgress(float value);  // shows the bar only while something is under way
    void SetActiveDownloadBar(bool isShow);
    void SetShowDownloadProgress(bool isShow);
    void IntroImageSetting();

    float transTime = 0.5f;  // of each fade, in real seconds; 0 for none
    Ref<Text> descriptionText;
    Ref<SceneObject> progress;
    Ref<SceneObject> downloadProgress;
    Ref<Image> downloadProgressBar;
    std::vector<std::string> tooltipLocaleKeyList;
    Ref<Text> txtBuildVersion;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Listen(bool on);
    Routine OnProcess_Open();
    Routine OnProcess_Close();
    void End();
};
