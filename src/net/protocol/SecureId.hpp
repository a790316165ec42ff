#pragma once
#include <string>
#include <string_view>

namespace Shared
{

// Proves to the server that the client knows an account's id: a digest of it with the build's salt.
std::string ComputeSecureId(std::string_view accountId);

} // namespace Shared
