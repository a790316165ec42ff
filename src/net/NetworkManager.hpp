#pragma once
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "net/Http2Group.hpp"

// Whom the client talks to, and as whom.
namespace App::NetworkManager
{

// The account. It is kept on the device, in two files: losing one of them does not lose the account.
inline Text AccountId, Uuid, TransferId;
inline int64_t FriendCode = 0;
// False when the device doesn't take them: they count all the same, and KeepIds() tries again.
bool SaveIds(const Text& accountId, const Text& uuid, const Text& transferId, int64_t friendCode);
bool KeepIds();
void LoadIds();
void ClearIds();

// The session; a login sets these.
inline int64_t UserId = 0;
inline Text SessionId;

inline Text SaveEnvName = "Default"; // the name of the server environment; each has an account of its own

const std::string& ServerUri(); // ends with "/"; empty before it is set
// False, and all stays as it is, for an address that is not to be trusted.
bool SetServerUri(const std::string& uri);
Ref<Http2Group> MainNetworkGroup(); // none before the address is set
Ref<Http2Group> SubNetworkGroup(); // for calls whose failure is not worth a question

} // namespace App::NetworkManager
