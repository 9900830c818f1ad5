#pragma once

#include <functional>
#include <string>

#include "assets/bundles/AssetBundleType.h"
#include "engine/assets/Asset.h"
#include "engine/world/Scene.h"

// A load out of a bundle that BundleMgr looks after until it is under way.
class AssetBundleLoadOperation {
public:
    explicit AssetBundleLoadOperation(AssetBundleOperationType operationType)
        : operationType(operationType) {}
    virtual ~AssetBundleLoadOperation() = default;

    virtual bool Update() = 0;  // true: to be looked after further
    virtual bool IsDone() const = 0;
    virtual float GetProgress() const = 0;

    const AssetBundleOperationType operationType;
};

class AssetBundleLoadLevelOperation final : public AssetBundleLoadOperation {
public:
    using FuncLoadScene = std::function<Shared<SceneLoad>(const std::string& bundleName,
                                                          const std::string& sceneName, bool isAdditive)>;

    // Begins the load at once.
    AssetBundleLoadLevelOperation(const FuncLoadScene& loadScene, std::string bundleName,
                                  std::string sceneName, bool isAdditive);

    bool Update() override { return !m_Request && m_DownloadingError.empty(); }
    bool IsDone() const override;
    float GetProgress() const override;
    const Shared<SceneLoad>& operation() const { return m_Request; }  // empty when the scene cannot be had

private:
    const std::string m_BundleName;
    const std::string m_SceneName;
    const bool m_IsAdditive;
    std::string m_DownloadingError;
    Shared<SceneLoad> m_Request;
};

class AssetBundleLoadAssetOperation : public AssetBundleLoadOperation {
public:
    using AssetBundleLoadOperation::AssetBundleLoadOperation;
    template <class T> Ref<T> GetAsset() const { return RefCast<T>(GetAsset()); }

protected:
    virtual Ref<Asset> GetAsset() const = 0;
};

// An asset that is there already.
class AssetBundleLoadAssetOperationSimulation final : public AssetBundleLoadAssetOperation {
public:
    explicit AssetBundleLoadAssetOperationSimulation(const Ref<Asset>& object)
        : AssetBundleLoadAssetOperation(AssetBundleOperationType::AssetBundleLoadAssetOperationSimulation),
          m_SimulatedObject(object) {}

    bool Update() override { return false; }
    bool IsDone() const override { return true; }
    float GetProgress() const override { return 1; }

private:
    Ref<Asset> GetAsset() const override { return m_SimulatedObject; }

    const Ref<Asset> m_SimulatedObject;
};
