/*
 * Turns each question or request into one call on a class of the phone. Most go to
 * AndroidClassName; the country and the vibration use other classes. Nothing is caught here, so
 * errors from PhoneObject reach the caller.
 */
#include "platform/phone/Device.hpp"

#include "platform/phone/Phone.hpp"

namespace App::Device
{

namespace
{

// Looked up afresh for each call, so a plugin set through Phone::SetClass counts at once.
PhoneObject Class() { return PhoneObject::Class(AndroidClassName); }

} // namespace

void LoadLibrary(const std::string& libName) { Class().Call("loadLibrary", libName); }
bool IsConnectNetwork() { return Class().Call<bool>("isConnectNetwork"); }
int32_t UsedMemorySize() { return Class().Call<int32_t>("getUsedMemorySize"); }
int32_t SystemMemorySize() { return Class().Call<int32_t>("getSystemMemorySize"); }
// Read as int32_t and widened afterwards: Call<R> throws unless the answer holds exactly that
// type.
int64_t StorageFreeSize() { return Class().Call<int32_t>("getStorageFreeKB"); }
bool IsMannerMode() { return Class().Call<bool>("isMannerMode"); }
void ShowLongToast(const std::string& message) { Class().Call("showLongToast", message); }
void ShowShortToast(const std::string& message) { Class().Call("showShortToast", message); }

std::string LocaleCountry()
{
    return PhoneObject::Class("java.util.Locale").Call<PhoneObject>("getDefault").Call<std::string>("getCountry");
}

void Vibrate(float sec)
{
    // Seconds become whole milliseconds, cut off rather than rounded: 0.25 gives 250. The outer
    // cast fixes the argument's type as int64_t, since plugins read arguments by exact type.
    PhoneObject::Class("app.hovra.Player")
        .Call<PhoneObject>("currentActivity")
        .Call<PhoneObject>("getSystemService", "vibrator")
        .Call("vibrate", int64_t(int32_t(sec * 1000)));
}

void ShowAlert(const std::string& title, const std::string& message, const std::string& button,
    const std::string& objectName, const std::string& methodName)
{
    Class().Call("showAlert", title, message, button, objectName, methodName);
}

void ShowAlertYesNo(const std::string& title, const std::string& message, const std::string& buttonYes,
    const std::string& buttonNo, const std::string& objectName, const std::string& methodName)
{
    Class().Call("showAlert2", title, message, buttonYes, buttonNo, objectName, methodName);
}

} // namespace App::Device
