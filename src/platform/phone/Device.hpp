#pragma once
#include "core/App.hpp"
#include "records/protocol/account.hpp"

#include <string>

// What the game asks of the phone itself. A question that the phone can't answer is an error for whoever asked.
namespace App::Device
{

inline constexpr const char* AndroidClassName = "com.drell.qel.qelcommon.Device";

// What the store, the game server and its pages take the client for: here, too.
constexpr PlatformType GetPlatform() { return PlatformType::Android; }

void LoadLibrary(const std::string& libName);
bool IsConnectNetwork();
int32_t UsedMemorySize(); // KB, as the next two
int32_t SystemMemorySize();
int64_t StorageFreeSize();
std::string LocaleCountry(); // "JP"
bool IsMannerMode(); // it makes no sound

void Vibrate(float sec);
void ShowLongToast(const std::string& message);
void ShowShortToast(const std::string& message);
// The pressed button's text goes to that operation of whatever stands on the object of that name.
void ShowAlert(const std::string& title, const std::string& message, const std::string& button,
    const std::string& objectName, const std::string& methodName);
void ShowAlertYesNo(const std::string& title, const std::string& message, const std::string& buttonYes,
    const std::string& buttonNo, const std::string& objectName, const std::string& methodName);

} // namespace App::Device
