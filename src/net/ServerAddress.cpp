/*
 * Adds the final slash before parsing, since request paths are appended straight to Uri, and
 * refuses an address that is malformed or fails IsSafe.
 */
#include "net/ServerAddress.hpp"

#include "net/WebAddress.hpp"

namespace App
{

std::optional<ServerAddress> ServerAddress::Parse(std::string uri)
{
    if (!uri.ends_with('/'))
        uri += '/';
    const auto address = WebAddress::Parse(uri);
    if (!address || !address->IsSafe())
        return std::nullopt;
    return ServerAddress{uri, address->Authority()};
}

} // namespace App
