#pragma once
#include "platform/phone/Phone.hpp"

namespace App
{

// Hands what players share to the microblog of the local server. No other app is on this system.
class SharePlugin final : public PhonePlugin
{
public:
    static constexpr const char* ClassName = "app.hovra.share.ShareUtil";
    static constexpr const char* MicroblogPackage = "com.twitter.android";
    SharePlugin();

private:
    static bool Share(const std::string& message, const std::string& picture);
};

} // namespace App
