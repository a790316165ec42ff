#include "hub/HubBase.hpp"

#include "base/Log.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/Clone.hpp"
#include "data/user/CompareRecords.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "data/user/UserDataMerge.hpp"
#include "hub/DataManager.hpp"
#include "net/api/ApiHooks.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"

#include <algorithm>

namespace App
{

namespace
{

template <class T>
void SortByKeys(List<Ref<T>>& records)
{
    if (records.IsAbsent())
        records = List<Ref<T>>::Empty();
    std::ranges::stable_sort(records, [](const auto& a, const auto& b) { return CompareTo(*a, *b) < 0; });
}

} // namespace

HubBase* HubBase::Current() { return DataManager::Instance().operator->(); }

HubBase::HubBase() { ClearUserData(); }

int32_t HubBase::GetUserLv() const { return FieldOf(_user->Profile, &ProfileData::UserLv); }
int64_t HubBase::GetUserId() const { return FieldOf(_user->Profile, &ProfileData::UserId); }

void HubBase::ClearUserData()
{
    *_user = UserData();
    CreateBlank(*_user);
    _storedUser = nullptr;
}

void HubBase::ClearWorkData()
{
    ClearUserData();
    IsLogin = false;
    LastLoginServerTime = {};
    _onClearWorkData();
}

void HubBase::StoreUserData()
{
    _storedUser = Clone(_user);
    DeleteUserDataRecord(*_storedUser);
}

void HubBase::ReplaceUserData(const Ref<UserData>& userData)
{
    *_user = *userData;
    StoreUserData();
    PostProcessUserData();
    _onReplaced();
}

void HubBase::CheckUpdateUserData(const Ref<UserData>& update, std::string_view apiPath, bool overwrite)
{
    if (!update)
        return;
    // A merge replaces records and edits none, so that copies of the lists are enough to go back.
    const UserData before = *_user;
    const auto storedBefore = _storedUser ? MakeRef<UserData>(*_storedUser) : nullptr;
    try
    {
        MergeUserData(*_user, *update, overwrite);
        if (_storedUser)
        {
            MergeUserData(*_storedUser, *Clone(update), overwrite);
            DeleteUserDataRecord(*_storedUser);
        }
        PostProcessUserData(update);
    }
    catch (const std::exception& error)
    {
        Log::Error("hub", "what ", apiPath, " tells of the player can't be merged: ", error.what());
        *_user = before;
        _storedUser = storedBefore;
        ApiHooks::ReturnToTitle(Message::GetClientError(Message::ClientErrorCode::MergeUserDataFail));
    }
}

void HubBase::RestoreUserData()
{
    if (!_storedUser)
        return;
    *_user = *Clone(_storedUser);
    PostProcessUserData();
    List<int64_t> newWords = AppPrefs::GetNewKeywordIds();
    if (std::erase_if(newWords, [this](int64_t id) { return !GetKeywordData(_user, id); }))
        AppPrefs::SetNewKeywordIds(newWords); // else something would be called new that isn't there
}

void HubBase::PostProcessUserData(const Ref<UserData>& update)
{
    DeriveUserData();
    _onMerged(update);
    if (!_user->Profile || !_user->Profile->OptionData)
        return;
    GameSetting::SetOptionData(_user->Profile->OptionData);
    GameSetting::ApplyGraphicSpec();
    GameSetting::ApplyVolume();
}

// What the server doesn't send, since it follows from the rest.
void HubBase::DeriveUserData()
{
    UserData& user = *_user;
    for (const MstPartyNoEnum no : GetNormalPartyNos())
        if (std::ranges::none_of(user.PartyExtras, [no](const auto& extra) { return extra->PartyNo == int32_t(no); }))
            user.PartyExtras.push_back(DataManager::CreateDefaultPartyExtraData(int32_t(no)));
    SortByKeys(user.PartyCharas);
    SortByKeys(user.PartyExtras);
    CalcPlayerStyle::Setting(Master(), user, TimeUtil::ServerTime()); // settles the styles
    DeleteUserDataRecord(user);
}

} // namespace App
