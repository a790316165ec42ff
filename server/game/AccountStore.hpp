#pragma once
#include "records/server/state.hpp"

#include <map>
#include <stdexcept>

namespace Server
{

using namespace Shared;

// There is no room, say. Nothing has changed, and the same request may come once more.
struct NotSaved final : std::runtime_error
{
    NotSaved() : runtime_error("the player could not be saved") {}
};

// Every player in a file of its own, written whole: what was answered is on the disk, whatever kills the server.
class AccountStore
{
public:
    explicit AccountStore(std::string folder); // puts damaged files aside

    Ref<ServerAccount> FindByUserId(int64_t userId) const;
    Ref<ServerAccount> FindByAccountId(std::string_view accountId) const;
    Ref<ServerAccount> FindByTransferId(std::string_view transferId) const;
    Ref<ServerAccount> FindByConfirm(std::string_view confirm) const;
    Ref<ServerAccount> FindByFriendCode(int64_t friendCode) const;
    Ref<ServerAccount> FindByReceipt(std::string_view digest) const; // who has paid with it
    const std::map<int64_t, Ref<ServerAccount>>& All() const { return _accounts; } // by user id
    // Never one that somebody else has had, whose friends would know a stranger.
    int64_t NextUserId() const { return _lastUserId + 1; }

    bool Save(const Ref<ServerAccount>& account); // takes the place of the one with its user id
    bool SaveTogether(const List<Ref<ServerAccount>>& accounts); // whatever kills the server, all of them or none
    void DeleteThoseDue(Time now); // who have asked for it, and have not come back until that day

private:
    template <class F>
    Ref<ServerAccount> Find(F&& isWanted) const;
    std::string PathOf(int64_t userId) const;
    std::string TogetherPath() const { return _folder + "/together"; } // there while several are being saved

    std::string _folder;
    std::map<int64_t, Ref<ServerAccount>> _accounts;
    int64_t _lastUserId = 10000;
};

} // namespace Server
