#include "platform/phone/Plugins.hpp"

#include "core/define/LinkDefine.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/Platform.hpp"
#include "platform/phone/CustomScheme.hpp"
#include "platform/phone/Device.hpp"
#include "platform/phone/NotificationPlugin.hpp"
#include "platform/phone/SharePlugin.hpp"
#include "platform/phone/StorePlugin.hpp"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <limits>
#include <unistd.h>

namespace App
{

namespace
{

int32_t InKilobytes(int64_t bytes)
{
    return int32_t(std::min<int64_t>(bytes / 1024, std::numeric_limits<int32_t>::max()));
}

int32_t GetUsedMemory()
{
    int64_t all = 0, resident = 0; // in pages
    std::ifstream("/proc/self/statm") >> all >> resident;
    return InKilobytes(resident * sysconf(_SC_PAGESIZE));
}

class DevicePlugin final : public PhonePlugin
{
public:
    DevicePlugin()
    {
        On("loadLibrary", [](std::string) {}); // every library is part of the program
        On("isConnectNetwork", [] { return IsNetworkReachable(); });
        On("getUsedMemorySize", &GetUsedMemory);
        On("getSystemMemorySize", [] { return InKilobytes(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE)); });
        On("getStorageFreeKB", [] { return InKilobytes(Folders::FreeSpace()); });
        On("isMannerMode", [] { return false; }); // a computer has no such switch
        On("showLongToast", [](std::string message) { SimpleInformation::Tell(message, 3.5f); });
        On("showShortToast", [](std::string message) { SimpleInformation::Tell(message, 2); });
        On("showAlert",
            [](std::string title, std::string message, std::string button, std::string object, std::string method)
            { ShowAlert(title, message, {{Dialog::ButtonType::Ok, button}}, object, method); });
        On("showAlert2",
            [](std::string title, std::string message, std::string yes, std::string no, std::string object,
                std::string method)
            {
                ShowAlert(
                    title, message, {{Dialog::ButtonType::Yes, yes}, {Dialog::ButtonType::No, no}}, object, method);
            });
    }

private:
    static void ShowAlert(const std::string& title, const std::string& message,
        const std::map<Dialog::ButtonType, std::string>& buttons, const std::string& object, const std::string& method)
    {
        const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
        dialog->Title = title;
        dialog->Message = message;
        dialog->ButtonSet = buttons.size() > 1 ? Dialog::ButtonSetType::YesNo : Dialog::ButtonSetType::Ok;
        for (const auto& [button, text] : buttons)
            dialog->ButtonInfos[button].Text = text;
        dialog->OnClick = {Always, [buttons, object, method](Dialog::ButtonType pressed)
            {
                const auto button = buttons.find(pressed);
                Phone::Tell(object, method, button == buttons.end() ? "" : button->second);
            }};
        DialogManager::OpenModeless(dialog);
    }
};

// Finds the links in the words that the program was started with.
class CustomSchemePlugin final : public PhonePlugin
{
public:
    CustomSchemePlugin()
    {
        On("isReady", [] { return true; });
        On("analyzeCustomScheme",
            []
            {
                auto urls = CustomScheme::GetUrlSchemes();
                const size_t known = urls.size();
                for (const std::string& word : CommandLine())
                    if (word.starts_with(std::string(CustomUrlSchemeDefine::GetApp()) + "://")
                        && std::ranges::find(urls, word) == urls.end())
                        urls.push_back(word);
                CustomScheme::SetUrlSchemes(urls);
                return urls.size() > known;
            });
    }
};

// Something with a single operation that leads to the next thing.
class StepPlugin final : public PhonePlugin
{
public:
    template <class F>
    StepPlugin(const std::string& operation, F answer)
    {
        On(operation, std::move(answer));
    }
};

std::shared_ptr<PhonePlugin> MakeLocale()
{
    const auto getCountry = []
    {
        const char* locale = std::getenv("LC_ALL");
        locale = locale && *locale ? locale : std::getenv("LANG");
        const std::string name = locale ? locale : ""; // "ja_JP.UTF-8"
        const size_t country = name.find('_');
        return country == name.npos ? std::string() : name.substr(country + 1, 2);
    };
    return std::make_shared<StepPlugin>("getDefault",
        [getCountry] { return std::shared_ptr<PhonePlugin>(std::make_shared<StepPlugin>("getCountry", getCountry)); });
}

std::shared_ptr<PhonePlugin> MakePlayer() // whose activity has a motor that shakes the phone
{
    const auto vibrate = [](int64_t milliseconds)
    { Phone::Note("device", "vibrates for " + std::to_string(milliseconds) + " ms"); };
    const auto getService = [vibrate](std::string)
    { return std::shared_ptr<PhonePlugin>(std::make_shared<StepPlugin>("vibrate", vibrate)); };
    return std::make_shared<StepPlugin>("currentActivity", [getService]
        { return std::shared_ptr<PhonePlugin>(std::make_shared<StepPlugin>("getSystemService", getService)); });
}

} // namespace

std::shared_ptr<PhonePlugin> MakePhonePlugin(const std::string& className)
{
    if (className == Device::AndroidClassName)
        return std::make_shared<DevicePlugin>();
    if (className == CustomScheme::AndroidClassName)
        return std::make_shared<PhoneClassOf<CustomSchemePlugin>>();
    if (className == StorePlugin::ClassName)
        return std::make_shared<PhoneClassOf<StorePlugin>>();
    if (className == NotificationPlugin::ClassName)
        return std::make_shared<PhoneClassOf<NotificationPlugin>>();
    if (className == PushPlugin::ClassName)
        return std::make_shared<PushPlugin>();
    if (className == SharePlugin::ClassName)
        return std::make_shared<SharePlugin>();
    if (className == "java.util.Locale")
        return MakeLocale();
    return className == "app.hovra.Player" ? MakePlayer() : nullptr;
}

} // namespace App
