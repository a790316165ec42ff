/*
 * Holds all accounts in a map by user id and writes each one to disk before the map takes it. The
 * constructor first finishes a joint save that was cut short, then fills the map from the folder;
 * the Find methods look only in the map. They hand out the stored accounts themselves, so a change
 * that may still fail belongs in a clone, which Save then puts in the old one's place.
 */
#include "server/game/AccountStore.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

namespace Server
{

namespace
{

// Undoes what Save does, in reverse: Expand for Compress, then Unpack for Pack.
template <class T>
std::optional<T> Read(const std::string& path) // none when it is missing or damaged
{
    const auto bytes = ReadWholeFile(path);
    const auto plain = bytes ? Expand(*bytes) : std::nullopt;
    T value;
    return plain && Unpack(*plain, value) ? std::optional(value) : std::nullopt;
}

} // namespace

AccountStore::AccountStore(std::string folder) : _folder(std::move(folder))
{
    std::filesystem::create_directories(_folder);
    // Has to come before the folder is read, so that the loop below finds the accounts as they
    // were meant to be. The joint file goes only when all of them are saved; saving some of them
    // twice does no harm.
    if (const auto together = Read<List<Ref<ServerAccount>>>(TogetherPath()))
    {
        if (!std::ranges::all_of(*together, [this](const auto& account) { return Save(account); }))
            throw std::runtime_error("players who belong together can't be saved"); // the next start tries again
        std::filesystem::remove(TogetherPath());
    }
    for (const auto& entry : std::filesystem::directory_iterator(_folder))
    {
        // Counts every file, not just players: "10042.player" and "10042.gone" both give 10042,
        // while "together" gives 0. So the number of a deleted player isn't given out again.
        _lastUserId = std::max<int64_t>(_lastUserId, std::atoll(entry.path().filename().c_str()));
        if (entry.path().extension() != ".player")
            continue;
        const auto account = Read<Ref<ServerAccount>>(entry.path());
        if (account && *account)
            _accounts[(*account)->UserId] = *account;
        else
        {
            Log::Error("server", "a damaged player file was put aside: ", entry.path().filename().string());
            PutAside(entry.path());
        }
    }
}

std::string AccountStore::PathOf(int64_t userId) const { return _folder + "/" + std::to_string(userId) + ".player"; }

// Goes through the accounts by rising user id and returns the first that fits, or null.
template <class F>
Ref<ServerAccount> AccountStore::Find(F&& isWanted) const
{
    for (const auto& [id, account] : _accounts)
        if (isWanted(*account))
            return account;
    return nullptr;
}

Ref<ServerAccount> AccountStore::FindByUserId(int64_t userId) const
{
    const auto found = _accounts.find(userId);
    return found == _accounts.end() ? nullptr : found->second;
}

Ref<ServerAccount> AccountStore::FindByAccountId(std::string_view accountId) const
{
    return accountId.empty() ? nullptr : Find([&](const ServerAccount& a) { return a.AccountId == accountId; });
}

Ref<ServerAccount> AccountStore::FindByTransferId(std::string_view transferId) const
{
    return transferId.empty() ? nullptr : Find([&](const ServerAccount& a) { return a.TransferId == transferId; });
}

Ref<ServerAccount> AccountStore::FindByConfirm(std::string_view confirm) const
{
    // Login empties Confirm, so without this test an empty text would find some player who has
    // logged in.
    return confirm.empty() ? nullptr : Find([&](const ServerAccount& a) { return a.Confirm == confirm; });
}

Ref<ServerAccount> AccountStore::FindByFriendCode(int64_t friendCode) const
{
    return Find([&](const ServerAccount& a) { return a.FriendCode == friendCode; });
}

Ref<ServerAccount> AccountStore::FindByReceipt(std::string_view digest) const
{
    return Find([&](const ServerAccount& a)
        { return std::ranges::any_of(a.Payments, [&](const auto& payment) { return payment->Receipt == digest; }); });
}

// The map changes only after the file is written. On false, the old account still stands in both
// _accounts and the finders' answers.
bool AccountStore::Save(const Ref<ServerAccount>& account)
{
    if (!WriteFileSafely(PathOf(account->UserId), Compress(Pack(account)), 0600))
        return false;
    _accounts[account->UserId] = account;
    _lastUserId = std::max(_lastUserId, account->UserId);
    return true;
}

bool AccountStore::SaveTogether(const List<Ref<ServerAccount>>& accounts)
{
    // A single file is written whole anyway, so one account needs no joint file.
    if (accounts.size() == 1)
        return Save(accounts.front());
    List<Ref<ServerAccount>> before;
    // The accounts as they are now, to be put back if one of the saves fails.
    for (const auto& account : accounts)
        before.push_back(FindByUserId(account->UserId));
    const auto save = [this](const auto& account) { return Save(account); };
    // The joint file must be written before the first single save. If the server dies between two
    // of them, the constructor finds it and saves the whole group.
    const bool isSaved =
        WriteFileSafely(TogetherPath(), Compress(Pack(accounts)), 0600) && std::ranges::all_of(accounts, save);
    std::filesystem::remove(TogetherPath()); // else the next start would bring back these
    if (!isSaved)
        for (const auto& account : before)
            if (account)
                Save(account);
    return isSaved;
}

void AccountStore::DeleteThoseDue(Time now)
{
    std::erase_if(_accounts,
        [&](const auto& entry)
        {
            const auto& [userId, account] = entry;
            // An empty DeleteTime means that nobody has asked. The ".gone" file has to exist
            // before the player's file is removed; if it can't be written, the account stays, and
            // the next call tries again.
            if (account->DeleteTime == Time() || now < account->DeleteTime
                || !WriteFileSafely(_folder + "/" + std::to_string(userId) + ".gone", "")) // keeps the number
                return false;
            std::filesystem::remove(PathOf(userId));
            return true;
        });
}

} // namespace Server
