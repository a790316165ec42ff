#pragma once
#include "data/rules/settings/MstCommonSettingParamRecordExtensions.hpp"
#include "hub/HubBase.hpp"
#include "records/user/profile.hpp"
#include "records/user/save.hpp"

namespace App
{

// The end of the online service, and the copy of the player's data on which the app then runs by itself.
class ServiceEnd : public virtual HubBase
{
public:
    // The design data name four dates; without all of them the service runs.
    std::optional<RefundPeriod> GetRefundPeriod() const;
    bool IsValidRefundMaster() const;
    RefundPeriodStatus GetRefundPeriodStatus(std::optional<Time> targetTime = {}) const; // now, by the server's clock
    bool IsServiceEnd() const { return Shared::IsServiceEnd(GetRefundPeriodStatus()); }
    bool IsRefundPeriodAvailable() const { return Shared::IsRefundPeriodAvailable(GetRefundPeriodStatus()); }
    bool IsOfflineApp() const { return Shared::IsOfflineApp(GetRefundPeriodStatus()); }
    Time AdjustMarginRefundableEndTime(Time targetTime) const; // earlier by what the design data leave as a margin

    // Holds whatever the time, so that nothing changes under a flow of the title.
    void SetFixedRefundPeriodStatus(RefundPeriodStatus status) { _fixedRefundPeriodStatus = status; }
    void ClearFixedRefundPeriodStatus() { _fixedRefundPeriodStatus.reset(); }

    // The offline copy, in a file that doesn't load once it was damaged or edited.
    bool SaveStorageUserDataSaveInfo(const Ref<UserData>& userData);
    Ref<UserDataSaveInfo> LoadStorageUserDataSaveInfo() const; // none when there is no good one
    bool DeleteStorageUserDataSaveInfo(); // true when none is left
    static bool IsValidRecollectionUserData(const UserData* userData); // whether the offline app can play on it
    // Plays on it, or on any data that no server gave. The device may have asked for another level of graphics.
    void SetDirectUserData(
        const Ref<UserData>& userData, const Callback<void(OptionData::Graphic)>& onChangeGraphicSpec);

protected:
    ServiceEnd();

private:
    std::optional<RefundPeriodStatus> _fixedRefundPeriodStatus;
};

} // namespace App
