#include "assets/bundles/AssetBundleLoadOperation.h"

#include "engine/platform/Log.h"

AssetBundleLoadLevelOperation::AssetBundleLoadLevelOperation(const FuncLoadScene& loadScene,
                                                             std::string bundleName, std::string sceneName,
                                                             bool isAdditive)
    : AssetBundleLoadOperation(AssetBundleOperationType::AssetBundleLoadLevelOperation),
      m_BundleName(std::move(bundleName)), m_SceneName(std::move(sceneName)), m_IsAdditive(isAdditive),
      m_Request(loadScene(m_BundleName, m_SceneName, m_IsAdditive)) {
    if (!m_Request) m_DownloadingError = "the scene " + m_SceneName + " cannot be had";
}

bool AssetBundleLoadLevelOperation::IsDone() const {
    if (m_Request) return m_Request->isDone;
    if (m_DownloadingError.empty()) return false;
    Log::Error(m_DownloadingError);
    return true;
}

float AssetBundleLoadLevelOperation::GetProgress() const {
    if (IsDone()) return 1;
    return m_Request ? m_Request->progress : 0;
}
