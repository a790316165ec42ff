#include "platform/phone/SharePlugin.hpp"

#include "base/Codec.hpp"
#include "base/SafeFile.hpp"
#include "core/define/EnvSettingConstant.hpp"
#include "hub/HubBase.hpp"
#include "net/Http2Request.hpp"
#include "net/SilentGroup.hpp"
#include "net/WebAddress.hpp"
#include "records/protocol/sns.hpp"
#include "records/user/profile.hpp"

namespace App
{

SharePlugin::SharePlugin()
{
    On("checkInstall", [](std::string package) { return package == MicroblogPackage; });
    On("share",
        [](std::string message, std::string, std::string, std::string picture, std::string, std::string, std::string,
            std::string film) { return Share(message, film.empty() ? picture : film); });
}

bool SharePlugin::Share(const std::string& message, const std::string& picture)
{
    const auto post = MakeRef<BlogPost>();
    if (const auto& profile = Hub()->User().Profile)
        post->Author = profile->TwitterAccount;
    post->Message = message;
    if (const auto file = ReadWholeFile(picture))
        post->Picture = *file;
    const std::string server = EnvSettingConstant::GameServerUrl();
    const auto address = WebAddress::Parse(server);
    const auto request = MakeRef<Http2Request>();
    request->Post(server + "Blog/Post", Pack(post), GetSilentGroup(address ? address->Authority() : "")->GroupId());
    return true;
}

} // namespace App
