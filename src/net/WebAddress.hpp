#pragma once
#include <optional>
#include <string>

namespace App
{

// An absolute web address in its parts. Whoever trusts a page compares its host, never the beginning of a text.
struct WebAddress
{
    std::string Uri; // in its normal form: whatever has to be escaped is
    std::string Scheme, Host; // in lower case
    std::string Port; // empty when it is the usual one
    bool HasQuery = false;

    static std::optional<WebAddress> Parse(const std::string& uri);
    // What a link on that page leads to: "terms.html", "/pages/", or an address of its own. None for a malformed one.
    std::optional<WebAddress> Follow(const std::string& link) const;

    std::string Authority() const { return Port.empty() ? Host : Host + ":" + Port; }
    bool IsHere() const; // this machine
    bool IsSafe() const; // nobody on the way reads what goes there
};

} // namespace App
