#pragma once
#include "core/SingletonComponent.hpp"

#include <map>
#include <string>

namespace App
{

// The service that counts installations. Here its events are written down and go nowhere.
class AttributionManager final : public SingletonComponent<AttributionManager>
{
public:
    using Values = std::map<std::string, std::string>;

    void Initialize(const std::string& devKey, const std::string& appId, int64_t userId); // once
    bool IsInitialized() const { return _initialized; }
    void SetUserId(int64_t userId);
    void OnDeviceTokenReceived(const std::string& deviceToken); // the same one counts once

    void SendRegisterAccount() { SendCustomEvent("af_accountregistry"); }
    void SendCompleteTutorial() { SendCustomEvent("af_tutorial_completion"); }
    void SendPurchaseView() { SendCustomEvent("af_purchase_view"); }
    void SendPurchase(const std::string& productId, double revenue, const std::string& currency, int32_t quantity);
    void SendCustomEvent(const std::string& eventName, const Values& param = {});

private:
    void OnSingletonAwake() override { Scene::KeepForever(GetSceneObject()); }

    bool _initialized = false;
    std::string _latestRequestDeviceToken;
};

} // namespace App
