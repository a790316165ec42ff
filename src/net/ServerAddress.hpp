#pragma once
#include <optional>
#include <string>

namespace App
{

// The base address of a server, as it may come from outside: the account's ids go there next.
struct ServerAddress
{
    std::string Uri; // "https://game.example.com/", always with the final "/"
    std::string Authority; // "game.example.com", with the port if it is not the usual one

    // None unless it is an absolute https address; on this machine http will do.
    static std::optional<ServerAddress> Parse(std::string uri);
};

} // namespace App
