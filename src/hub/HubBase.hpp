#pragma once
#include "core/SingletonComponent.hpp"
#include "net/api/WebApi.hpp"
#include "records/user/user_data.hpp"

namespace App
{

class DataManager;
extern template class SingletonComponent<DataManager>; // only its own source needs all parts of the hub

// What every part of the hub stands on: the player's data, and the one way in which a command goes out.
class HubBase : public SingletonComponent<DataManager>
{
public:
    template <class Response>
    using Answered = Callback<void(Ref<Response>)>;

    bool IsLogin = false; // also while an offline copy is played
    Time LastLoginServerTime;

    // ---- the player

    const UserData& User() const { return *_user; } // the same object for ever; blank before the login
    int32_t GetUserLv() const;
    int64_t GetUserId() const;
    void ClearWorkData(); // whatever belongs to one login; the design data stay

    // Takes in what an answer tells of changes: wholly, or not at all and back to the title.
    void CheckUpdateUserData(const Ref<UserData>& update, std::string_view apiPath = {}, bool overwrite = false);
    void RestoreUserData(); // forgets what was changed on this device alone
    void PostProcessUserData(const Ref<UserData>& update = {}); // after changes made here; no update means all

    static HubBase* Current(); // see Hub()

protected:
    HubBase();

    // For what has happened on this device and the server will hear of. A record that is changed is a new one.
    UserData& LiveUser() { return *_user; }
    const UserData* StoredUser() const { return _storedUser; } // as the server confirmed it; none before the login

    // What parts of the hub add to the life of the player's data. They are told in the order in which DataManager names
    // its parts.
    Event<const UserData*> _onMerged; // the change; none when everything may have changed
    Event<> _onReplaced; // by another player's, or the same player's of another login
    Event<> _onClearWorkData; // between two logins
    Event<> _onMasterReload; // for what is worked out from the design data and kept

    // What a command does with its answer when it comes, in this order, whoever still waits for it.
    template <class Request>
    struct Handling
    {
        using Step = Answered<ResponseOf<Request>>;
        Step BeforeMerge = {}; // the place to RestoreUserData() after a run that was lost or refused
        Step Store = {};
    };
    // Sends a command, and merges what the answer tells of the player before anybody hears of it.
    template <class Request>
    AnswerTo<Request> Ask(Request request, Handling<Request> handling = {})
    {
        const auto handle = [this, handling](const Ref<ResponseOf<Request>>& response)
        {
            handling.BeforeMerge(response);
            CheckUpdateUserData(ChangesIn(*response), FindMessage(RecordOf<Request>::Info)->Path);
            handling.Store(response);
        };
        return _webApi.Post(std::move(request), {this, handle});
    }

    // For answers that carry a whole list: both versions of the player's data then hold these records and no others.
    template <class T>
    void ReplaceRecords(List<Ref<T>> UserData::* list, const List<Ref<T>>& records, std::string_view apiPath)
    {
        const auto update = MakeRef<UserData>();
        update.get()->*list = records;
        (_user.get()->*list).clear();
        if (_storedUser)
            (_storedUser.get()->*list).clear();
        CheckUpdateUserData(update, apiPath);
    }

    void ReplaceUserData(const Ref<UserData>& userData); // by what the server, or the offline copy, holds
    void ClearUserData();

    WebApi _webApi;

private:
    template <class Response>
    static Ref<UserData> ChangesIn(const Response& response) // none when it is of a kind that never tells any
    {
        if constexpr (requires { response.UpdateUserData; })
            return response.UpdateUserData;
        else
            return nullptr;
    }
    void DeriveUserData();
    void StoreUserData();

    const Ref<UserData> _user = MakeRef<UserData>();
    Ref<UserData> _storedUser; // as the server confirmed it; shares no record with the other one
};

// One subject of the hub. Who asks it so includes that subject's header alone, and isn't built anew with every other.
//   const auto answer = co_await Hub<Equipment>()->SendWeaponLimitBreak(...);
template <class Subject = HubBase>
Handle<Subject> Hub()
{
    return dynamic_cast<Subject*>(HubBase::Current());
}

} // namespace App
