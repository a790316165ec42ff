/*
 * Checks the game's dealings with the phone it runs on: links that opened it, memory and
 * vibration, reminders, device tokens, and the addresses of its web pages. Each test gets a folder
 * of its own, where preferences are kept and where the phone notes what it was asked to do. Tests
 * compare such notes or the values that come back, and the later ones fill in master data and
 * network ids by hand first.
 */
#include "base/SafeFile.hpp"
#include "core/ErrorManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "net/Http2Manager.hpp"
#include "net/NetworkManager.hpp"
#include "platform/notice/CommonNotification.hpp"
#include "platform/notice/NotificationManager.hpp"
#include "platform/phone/CustomScheme.hpp"
#include "platform/phone/Device.hpp"
#include "platform/phone/NotificationPlugin.hpp"
#include "platform/services/AttributionManager.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/web.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"
#include "tests/rules/Rows.hpp"

#include <unistd.h>

using namespace App;

namespace
{

class PhoneTest : public testing::Test
{
protected:
    // The folder has to be in place before a test touches preferences or notes.
    void SetUp() override { Folders::Start(_folder); }
    // Objects that a test makes with new must not stand in the scene of the next one.
    void TearDown() override { Scene::Clear(); }
    const OwnFolder _folder;
};

} // namespace

TEST_F(PhoneTest, LinksThatOpenedTheGameAreKept)
{
    Preferences::SetText(CustomScheme::PrefsKey, "a://x;;b://y;none");
    // The empty piece between the two semicolons is left out, and a single semicolon separates as
    // well.
    EXPECT_EQ(CustomScheme::GetUrlSchemes(), (std::vector<std::string>{"a://x", "b://y", "none"}));
    EXPECT_EQ(CustomScheme::FindUrlScheme("b"), "b://y");
    // "none" is kept in the list but has no "://", so it isn't found by a scheme.
    EXPECT_EQ(CustomScheme::FindUrlScheme("none"), "");
    // Taking out "none" a second time does no harm, and the last removal leaves an empty text.
    for (const char* url : {"a://x", "b://y", "none", "none"})
        CustomScheme::RemoveUrlScheme(url);
    EXPECT_EQ(Preferences::GetText(CustomScheme::PrefsKey), "");
    EXPECT_TRUE(CustomScheme::IsReady());
}

TEST_F(PhoneTest, AnswersForThePhone)
{
    EXPECT_GT(Device::UsedMemorySize(), 1000);
    EXPECT_GT(Device::SystemMemorySize(), Device::UsedMemorySize());
    EXPECT_GT(Device::StorageFreeSize(), 0);
    Device::Vibrate(0.25f);
    // The plugin gets milliseconds, so 0.25 seconds arrive as 250.
    EXPECT_EQ(ReadWholeFile(Phone::NotePath("device")), "vibrates for 250 ms\n");
    // An unknown class and an unknown method are both refused with an exception, so a misspelt
    // name doesn't pass for an empty answer.
    EXPECT_THROW(PhoneObject::Class("com.example.Nothing"), std::invalid_argument);
    EXPECT_THROW(PhoneObject::Class(Device::AndroidClassName).Call("getNothing"), std::invalid_argument);
}

TEST_F(PhoneTest, RemindersWaitUntilTheyAreWithdrawn)
{
    const Time soon = Clock::UtcNow() + Span{TicksPerHour};
    NotificationManager::RegisterLocal(1000, "Soup", soon, 1, {});
    // The same id again replaces the first reminder.
    NotificationManager::RegisterLocal(1000, "Warm soup", soon, 1, {});
    NotificationManager::RegisterLocal(2000, "Breath", soon, 1, {});
    // Its time has passed, so it isn't kept: of four calls two reminders remain, 1000 and 2000.
    NotificationManager::RegisterLocal(2100, "long ago", UnixEpoch, 1, {});
    ASSERT_EQ(PushPlugin::GetReminders().size(), 2u);
    EXPECT_EQ(PushPlugin::GetReminders()[0]->Message, "Warm soup");
    NotificationManager::UnRegisterLocal(1000);
    EXPECT_EQ(PushPlugin::GetReminders().size(), 1u);
    // The fraction is cut off; rounding would give 2.
    EXPECT_EQ(Tamlo::ConvertUnixTime(UnixEpoch + Span{15000}), 1) << "1.5 ms";
}

TEST_F(PhoneTest, TheSameDeviceTokenCountsOnce)
{
    auto* object = new SceneObject("TamloHandler");
    object->Add<TamloHandler>();
    const auto notifications = object->Add<NotificationManager>();
    const auto attribution = object->Add<AttributionManager>();
    FrameLoop::RunFrame();
    attribution->Initialize("secret", "", 7);
    NotificationManager::RequestDeviceToken();
    NotificationManager::RequestDeviceToken();
    attribution->SendPurchase("app.pearls", 1234.5, "JPY", 1);
    const std::string token = notifications->DeviceToken;
    EXPECT_FALSE(token.empty());
    EXPECT_EQ(token.find(GetDeviceId()), token.npos) << "which opens the store";
    // The whole note is compared, so a second "device" line from the second request would show up
    // here.
    EXPECT_EQ(ReadWholeFile(Phone::NotePath("attribution")),
        "begins\nplayer 7\ndevice " + token
            + "\naf_purchase af_content_id=app.pearls af_currency=JPY af_quantity=1 af_revenue=1234.5\n");
}

// ---- addresses

TEST_F(PhoneTest, PagesHaveTheirAddresses)
{
    auto* object = new SceneObject("Managers");
    object->Add<ErrorManager>();
    object->Add<Http2Manager>()->Initialize({});
    using enum MstWebTypeEnum;
    // One row for each way to an address: below WebRoot, packaged with the game, a whole address
    // for Android with parameters, and a whole address on a foreign host.
    Put<MstWebParamRecord>(MasterdataAccessor::Instance(),
        {{.Id = 1, .WebType = Contact, .DefaultUrl = "pages/contact.html"},
            {.Id = 2, .WebType = Credit, .LocalFlag = 1, .DefaultUrl = "help.html"},
            {.Id = 3, .WebType = Refund, .AndroidUrl = "https://pay.example/back?a=b", .UrlParam1 = "gems={0}&id={1}"},
            {.Id = 4,
                .WebType = KolvaneCampaignUserPage,
                .DefaultUrl = "http://elsewhere.example/",
                .UrlParam1 = "s={0}"}});
    WebViewManager::WebRoot = "https://pages.example/web/";
    NetworkManager::SetServerUri("https://game.example/");
    NetworkManager::FriendCode = 0;
    NetworkManager::TransferId = "A&B";
    NetworkManager::SessionId = "secret";
    NetworkManager::UserId = 5;
    using namespace WebViewManager;
    EXPECT_TRUE(
        GetUri(Contact).starts_with("https://pages.example/web/pages/contact.html?player_id=noID&app_version="));
    EXPECT_EQ(GetUri(Credit), "packaged://Html/help.html");
    // The address has a "?" already, so the parameters follow after "&". The "&" of the transfer
    // id is escaped, or it would begin another parameter.
    EXPECT_EQ(GetUri(Refund), "https://pay.example/back?a=b&gems=0&id=A%26B");
    // UrlParam1 is left off here.
    EXPECT_EQ(GetUri(KolvaneCampaignUserPage), "http://elsewhere.example/") << "no secret goes there";
    // There is no row for this type, which gives an empty address and no error.
    EXPECT_EQ(GetUri(GameHelp), "");

    // "Web/" and "TWITTER/" lead to the game server, other relative addresses to WebRoot. "/e"
    // begins at the root of the host and loses "web/". Spaces are escaped, in whole addresses too.
    const std::pair<const char*, const char*> addresses[] = {{"", ""},
        {"Web/a.html", "https://game.example/Web/a.html"}, {"TWITTER/b", "https://game.example/TWITTER/b"},
        {"c d.html", "https://pages.example/web/c%20d.html"}, {"/e", "https://pages.example/e"},
        {"https://other.example/f g", "https://other.example/f%20g"}};
    for (const auto& [address, uri] : addresses)
        EXPECT_EQ(GetUri(address), uri) << address;

    EXPECT_TRUE(IsOwnPage("https://pages.example/x") && IsOwnPage("packaged://Html/x"));
    // Scheme and whole host have to match, so comparing how the addresses begin wouldn't do: in
    // the second one the host is what follows the "@".
    for (const char* page :
        {"https://pages.example.evil.example/", "https://pages.example@evil.example/", "http://pages.example/", "x"})
        EXPECT_FALSE(IsOwnPage(page)) << page;
    // The host pay.example stands in the row for Refund, and another path on it is fine.
    EXPECT_TRUE(MayCommand("https://pay.example/other"));
    EXPECT_FALSE(MayCommand("https://pay.example.evil.example/"));
    // The ids are static and would otherwise reach the next test.
    NetworkManager::ClearIds();
}

TEST_F(PhoneTest, ASurveyKnowsAWrongCode)
{
    const std::string code = WebViewManager::CreateEnqueteSiteCode(1234567890, 987654);
    // Two hex digits for each character: 31 to 39 and 30 spell "1234567890", and 36 35 34 spell
    // "654", the last three digits of the user id.
    EXPECT_TRUE(code.starts_with("3132333435363738393031363534")) << code;
    const auto read = WebViewManager::DecodeEnqueteSiteCode(code);
    EXPECT_TRUE(read.IsValid);
    EXPECT_EQ(read.FriendCode, "1234567890");
    EXPECT_EQ(read.UserId, "654");
    // Changes one digit at a time, all but the last two, and expects the code to notice.
    for (size_t i = 0; i < code.size() - 2; ++i)
    {
        std::string other = code;
        // The new digit differs from the old one in either case and is still a hex digit, so the
        // code is refused for its content and not for its form.
        other[i] = other[i] == '3' ? '4' : '3';
        EXPECT_FALSE(WebViewManager::DecodeEnqueteSiteCode(other).IsValid) << i;
    }
    // Nothing, one digit too many, one too few, and letters that are no hex digits.
    for (const std::string& other : {std::string(), code + "0", code.substr(1), std::string(40, 'x')})
        EXPECT_FALSE(WebViewManager::DecodeEnqueteSiteCode(other).IsValid);
}
