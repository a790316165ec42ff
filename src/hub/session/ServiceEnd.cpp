/*
 * Tells from dates in the design data which phase of the service's end applies, and manages the
 * offline copy of the player's data. Saving works on a clone, adjusts its images and writes it
 * with friend code and server time; SetDirectUserData later puts such data in the place of a
 * login's answer. The status can be fixed for a while, until the work data are cleared.
 */
#include "hub/session/ServiceEnd.hpp"

#include "core/CoreHooks.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/player_style.hpp"
#include "records/master/settings.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/chara.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/FileUtil.hpp"
#include "storage/GameSetting.hpp"
#include "storage/Savedata.hpp"

#include <algorithm>

namespace App
{

namespace
{

MasterTable<MstCommonSettingParamRecord> Settings() { return Master().Get<MstCommonSettingParamRecord>(); }

std::string OfflineCopyPath() { return FileUtil::GetDocumentsPath() + "/Divaz000"; }

struct OfflineCopy final : SavedataWithHash<UserDataSaveInfo>
{
    OfflineCopy()
    {
        Path = OfflineCopyPath();
        Type = SerializeType::MessagePack;
    }
};

} // namespace

ServiceEnd::ServiceEnd()
{
    CoreHooks::IsServiceEnd = {this, &ServiceEnd::IsServiceEnd};
    _onClearWorkData.Add({this, &ServiceEnd::ClearFixedRefundPeriodStatus});
}

std::optional<RefundPeriod> ServiceEnd::GetRefundPeriod() const { return Shared::GetRefundPeriod(Settings()); }

bool ServiceEnd::IsValidRefundMaster() const
{
    // The earliest of the four decides, so a single date left at the minimum makes the whole
    // period invalid.
    const auto period = GetRefundPeriod();
    return period
        && std::min({period->SvEnd, period->RfStart, period->RfEnd, period->RfDispOnlySt})
        > DateTimeDef::PelDateTimeMin;
}

RefundPeriodStatus ServiceEnd::GetRefundPeriodStatus(std::optional<Time> targetTime) const
{
    if (!IsValidRefundMaster())
        return RefundPeriodStatus::NotStartedServiceIn;
    // A fixed status wins even over a targetTime that was passed in, but not over missing dates,
    // which were dealt with above.
    return _fixedRefundPeriodStatus.value_or(
        Shared::GetRefundPeriodStatus(Settings(), targetTime.value_or(TimeUtil::ServerTime())));
}

Time ServiceEnd::AdjustMarginRefundableEndTime(Time targetTime) const
{
    // The margin is in milliseconds and becomes ticks: 60000 turns 12:00:00 into 11:59:00. A
    // result that would not lie after the minimum is dropped, and the time stays as given.
    const int64_t msec = GetLongParam(Master(), MstCommonSettingTypeEnum::RefundableEndMarginMsec, 1, 0);
    const Time earlier = targetTime - Span{msec * (TicksPerSecond / 1000)};
    return earlier > DateTimeDef::PelDateTimeMin ? earlier : targetTime;
}

bool ServiceEnd::SaveStorageUserDataSaveInfo(const Ref<UserData>& userData)
{
    const Ref<UserData> copy = Clone(userData); // what is played with stays as it is
    if (!copy)
        return false;
    const MasterdataAccessor& master = Master();
    // Styles go into the copy with the default image of their initial rarity. One without a row or
    // without such an image keeps what it has.
    for (const auto& style : copy->PlayerStyles)
        if (const auto row = master.Get<MstPlayerStyleRecord>().Get(style->StyleId))
            if (const int64_t image = GetDefaultImageId(row, master, row->InitRarityId); image > 0)
                style->ImageId = image;

    OfflineCopy save;
    const auto info = MakeRef<UserDataSaveInfo>();
    info->InfoText = std::to_string(NetworkManager::FriendCode);
    info->Time = TimeUtil::ServerTime();
    info->UserData = copy;
    save.Save(info);
    return !save.IsError;
}

Ref<UserDataSaveInfo> ServiceEnd::LoadStorageUserDataSaveInfo() const { return OfflineCopy().Load(); }

bool ServiceEnd::DeleteStorageUserDataSaveInfo()
{
    // OfflineCopy sets its path without an extension, so it is added here; it has to go with the
    // SerializeType chosen there.
    return FileUtil::DeleteFile(OfflineCopyPath() + Serializer::MessagePackExt);
}

bool ServiceEnd::IsValidRecollectionUserData(const UserData* userData)
{
    return IsPrologueFinish(userData) && !userData->PlayerStyles.empty();
}

void ServiceEnd::SetDirectUserData(
    const Ref<UserData>& userData, const Callback<void(OptionData::Graphic)>& onChangeGraphicSpec)
{
    constexpr float Volume = 0.7f;
    // The changes below go into a clone, so the caller's data, such as a loaded copy, stay as they
    // were.
    const Ref<UserData> own = Clone(userData);
    if (!own)
        return;
    IsLogin = true;
    LastLoginServerTime = TimeUtil::ServerTime();
    if (own->Profile)
        own->Profile->LastLoginTime = LastLoginServerTime;
    if (const Ref<OptionData> option = own->Profile ? own->Profile->OptionData : nullptr)
    {
        option->OptionFlag = 0;
        option->BgmVolume = option->AmbVolume = option->SeVolume = option->VoiceVolume = Volume;
        if (const auto level = AppPrefs::GetDeviceSpecSettingRequest())
        {
            const auto wanted = OptionData::Graphic(*level);
            // The callback hears only of a level that differs from the current one, while the
            // option takes the wanted level in either case.
            if (wanted != GameSetting::GraphicSpec)
                onChangeGraphicSpec(wanted);
            option->GraphicSpec = wanted;
        }
    }
    // Comes last, so that the data are handed over with login time and options already set.
    ReplaceUserData(own);
}

} // namespace App
