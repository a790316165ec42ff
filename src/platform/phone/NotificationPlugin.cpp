/*
 * Plays the phone's part for notices on this machine. NotificationPlugin answers questions about
 * the device, and PushPlugin keeps reminders in a JSON file, which is read and written anew for
 * each change. Both answer a request for the token through Phone::Tell, which runs at once, so a
 * TamloHandler hears of it before the request returns. Calls meant for the push service leave only
 * their name in a book.
 */
#include "platform/phone/NotificationPlugin.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "core/time/TimeUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/Platform.hpp"
#include "engine/TextLanguage.hpp"
#include "net/protocol/Hash.hpp"

#include <random>

namespace App
{

namespace
{

std::string RemindersPath() { return Folders::Private() + "/phone/reminders.json"; }

std::string GetTimeZone() // "+09:00"
{
    const int minutes = Clock::Now().OffsetMinutes;
    char text[16];
    // The sign is taken apart from the digits, because -30 minutes has 0 whole hours and would
    // lose it: it becomes "-00:30", and -570 becomes "-09:30".
    std::snprintf(
        text, sizeof(text), "%c%02d:%02d", minutes < 0 ? '-' : '+', std::abs(minutes) / 60, std::abs(minutes) % 60);
    return text;
}

} // namespace

std::string GetDeviceId()
{
    constexpr std::string_view Key = "PhoneDeviceId";
    // Made once and then read back, so the id stays the same between runs for as long as the
    // preferences keep it. The token is computed from it and stays the same too.
    std::string id = Preferences::GetText(Key);
    if (id.empty())
    {
        std::random_device random;
        // Four parts of 32 bits make 16 random bytes, written as hex.
        for (int i = 0; i < 4; ++i)
        {
            const uint32_t part = random();
            id += ToHex({reinterpret_cast<const char*>(&part), sizeof(part)});
        }
        Preferences::SetText(Key, id);
    }
    return id;
}

namespace
{

// Others learn and write down the token, and the store hands out purchases to whoever knows the id.
void TellDeviceToken()
{
    Phone::Tell(
        "TamloHandler", "OnDeviceTokenReceived", "here-" + ToHex(ComputeHash(HashAlgorithm::Sha256, GetDeviceId())));
}

} // namespace

NotificationPlugin::NotificationPlugin()
{
    On("getDeviceId", &GetDeviceId);
    On("getOsVersion", [] { return AppFacts::OperatingSystem(); });
    On("getTimeZone", &GetTimeZone);
    On("getLanguage", [] { return std::string(TextLanguage); });
    On("requestDeviceToken", &TellDeviceToken);
    On("initDefaultChannel", [] { Phone::Note("notices", "there is a channel for the game's notices"); });
    On("getMidCount", [] { return int32_t(0); }); // nobody sends anything to this device
    On("getMid", [](int32_t) { return std::string(); });
    On("clearMids", [] {});
}

PushPlugin::PushPlugin()
{
    On("registerLocalPush",
        [](int32_t pushId, std::string message, int64_t time, std::string sound, int32_t badge)
        {
            auto reminders = GetReminders();
            // An id stands in the list at most once: registering it again replaces the earlier
            // reminder.
            std::erase_if(reminders, [pushId](const auto& reminder) { return reminder->PushId == pushId; });
            reminders.push_back(MakeRef<PhoneReminder>(PhoneReminder{.PushId = pushId,
                .Message = message,
                .Time = UnixEpoch + Span{time * (TicksPerSecond / 1000)},
                .Sound = sound,
                .Badge = badge}));
            SetReminders(reminders);
        });
    On("unregisterLocalPush",
        [](int32_t pushId)
        {
            auto reminders = GetReminders();
            // The file is written only if something was withdrawn.
            if (std::erase_if(reminders, [pushId](const auto& reminder) { return reminder->PushId == pushId; }))
                SetReminders(reminders);
        });
    // Kept in memory only, so it starts as false again with a new plugin.
    On("hideNotification", [this](bool isHidden) { _isHidden = isHidden; });
    On("isNotificationHidden", [this] { return _isHidden; });
    On("requestDeviceToken", &TellDeviceToken);

    // The secrets among these stay out of the book.
    const auto note = [](const char* what) { Phone::Note("push", what); };
    // The handlers list parameters they don't use because the number of arguments is checked, and
    // a call with another number throws. They hold note by value, as they outlive this
    // constructor.
    On("registDevice",
        [note](std::string, std::string, std::string, std::string, std::string) { note("registDevice"); });
    On("unregistDevice", [note] { note("unregistDevice"); });
    On("sendMessage", [note](std::string, std::string, std::string, std::string) { note("sendMessage"); });
    On("sendMessageToVonskIds",
        [note](std::string, std::string, std::string, std::string) { note("sendMessageToVonskIds"); });
    On("sendMessageCounter", [note](std::string) { note("sendMessageCounter"); });
    On("registTags", [note](std::string, std::string) { note("registTags"); });
    On("registSingleTag", [note](int32_t, int32_t, std::string) { note("registSingleTag"); });
    On("registNotification", [note](std::string, std::string, std::string) { note("registNotification"); });
}

List<Ref<PhoneReminder>> PushPlugin::GetReminders()
{
    // Without a file the list stays empty.
    auto reminders = List<Ref<PhoneReminder>>::Empty();
    const auto json = ReadWholeFile(RemindersPath());
    if (json && !FromJson(*json, reminders))
        reminders = List<Ref<PhoneReminder>>::Empty(); // the next one takes the damaged file's place
    // The check for null comes first, since the file may hold empty entries, and the callers then
    // use each reminder unchecked. A reminder due exactly now counts as past. The file itself
    // loses these only at the next SetReminders().
    std::erase_if(reminders, [](const auto& reminder) { return !reminder || reminder->Time <= TimeUtil::LocalTime(); });
    return reminders;
}

void PushPlugin::SetReminders(const List<Ref<PhoneReminder>>& reminders)
{
    if (!WriteFileSafely(RemindersPath(), ToJson(reminders)))
        Log::Warning("phone", "the reminders can't be written down");
}

} // namespace App
