/*
 * Plays whole downloads against a local HTTP server: the size check, the dialog, the transfer,
 * errors and what is left on the device. Serve publishes a file together with a new list and
 * checksum, StartApp builds the managers anew over the same device folder, and Download runs one
 * attempt and returns the messages and the result as one string. Dialog messages and errors both
 * go into _told, so the order of words in that string is the order of events. The later cases
 * cover the checksum, story bundles, the log of use and the texts for sizes.
 */
#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/download/DownloadManager.hpp"
#include "assets/download/DownloadProgressBar.hpp"
#include "base/SafeFile.hpp"
#include "core/ErrorManager.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "net/Http2Manager.hpp"
#include "net/protocol/Hash.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "server/http/HttpServer.hpp"
#include "storage/GameSetting.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Widgets.hpp"

#include <filesystem>

using namespace App;
using Server::HttpServer;

namespace
{

using CheckSetting = DownloadManager::CheckDownloadSetting;
using Result = DownloadManager::DownloadResult;

// A player's device, and a content server with a few files for it.
class DownloadTest : public testing::Test, public Tracked
{
public:
    static void SetUpTestSuite() { StartWidgets(); }
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder + "/device");
        Put<MstMessageRecord>(MasterdataAccessor::Instance(),
            {{.MsgType = MstMessageTypeEnum::MsgDownloadAsk, .Ja = "fetch {0}?"},
                {.MsgType = MstMessageTypeEnum::MsgStorageShortage, .Ja = "{0} lacks"}});
        // Three files of 2,000,000 bytes make 6,000,000 / 1,048,576 = 5.72, the "5.7 MB" that the
        // cases expect.
        for (const char* name : {"a", "b", "c"})
            Serve(name, std::string(2'000'000, *name));
        StartApp();
    }
    void TearDown() override { Scene::Clear(); }

    // As after a start of the app: what it knows of the device stands in files.
    void StartApp()
    {
        Scene::Clear();
        auto* object = new SceneObject("Boot");
        object->Add<SequenceManager>();
        object->Add<ErrorManager>()->SetCallback({this, &DownloadTest::Decide});
        // Without retries of its own the network layer passes a single fault on, so that it
        // reaches Decide and shows up in _told.
        object->Add<Http2Manager>()->Initialize({.RetryCount = 0});
        object->Add<AssetManager>();
        object->Add<AssetBundleManager>();
        Instantiate(Template::Find("dialogs/DialogManager"));
        Instantiate(Template::Find("dialogs/NowLoading"));
        Instantiate(Template::Find("download/DownloadProgressBar"));
        // Static, so it is set at each start; one case points it to another server.
        DownloadManager::CdnRoot = _server.Uri();
        _downloads = DownloadManager::AddComponent(object);
    }

    void Serve(const std::string& name, const std::string& bytes)
    {
        const auto node = MakeRef<AssetBundleNode>();
        node->Path = "story/" + name + ".bdl";
        node->Hash = ToHex(ComputeHash(HashAlgorithm::Md5, bytes));
        node->Size = int64_t(bytes.size());
        // The number must be taken before the node is added: the size of the list now is the index
        // the node will have.
        _list->Map["story/" + name] = int32_t(_list->Nodes.size());
        _list->Nodes.push_back(node);
        Write(node->Path, bytes);
        // The list and the checksum are packed and encrypted for the manager to read, while the
        // bundle above is written as it is. Both are written again for each file, so the server's
        // list names all that was served so far.
        Write("files.data", *FileCryptor.Encrypt(Serializer::ToBytes(SerializeType::MessagePack, _list)));
        const auto sum = MakeRef<AssetBundleCheckSum>();
        // The hash of the newest file stands in for one of the list. It is enough that it changes
        // when a file with other bytes is added.
        sum->Hash = node->Hash;
        Write("sum.data", *FileCryptor.Encrypt(Serializer::ToBytes(SerializeType::MessagePack, sum)));
    }
    void Write(const std::string& path, const std::string& bytes) const
    {
        ASSERT_TRUE(WriteFileSafely(_folder + "/cdn/" + Root + path, bytes));
    }

    // Called with the errors that have come up. RetryAll suits faults that happen once; cases
    // whose fault stays set _cancelsAfterError. The cancel is given before AbortAll, and those
    // cases count on the result "cancel" and not "error".
    Routine Decide(ErrorManager::Controller controller)
    {
        for (const auto& error : controller.Errors)
            _told += "[" + error->ErrorMessage() + "] ";
        if (_cancelsAfterError)
            _downloads->CancelDownloadBundle();
        _cancelsAfterError ? controller.AbortAll() : controller.RetryAll();
        co_return;
    }

    // Plays the whole download, pressing that button whenever a dialog asks. Tells what was asked and what came of it.
    std::string Download(const char* button, bool quickCheck = true)
    {
        // Indexed by the value of Result, so the order must be that of the enum.
        static const char* const results[] = {"cancel", "error", "success"};
        DownloadManager::DownloadBundleSetting setting;
        setting.Check = {.FilterNames = {"story/"}, .QuickCheck = quickCheck};
        setting.EnableCancel = true;
        std::optional<Result> result;
        setting.CallbackResult = {this, [&result](Result value) { result = value; }};
        _downloads->Run(_downloads->DownloadBundleFromList(setting));
        // The callback writes to the local result, so frames have to run here until it has come.
        // "nothing" is returned if it is still empty after that.
        Answer(button, result);
        return std::exchange(_told, {}) + (result ? results[int(*result)] : "nothing");
    }
    template <class T>
    void Answer(const char* button, const std::optional<T>& result)
    {
        const auto answer = [&]
        {
            // Asked again and again by RunUntil. A dialog that doesn't take input at the moment is
            // left for a later call, so its message is noted just when its button is pressed, and
            // the result is what ends the wait.
            const auto dialog = DialogManager::GetDialog(DialogManager::GetTopDialogId());
            if (result || !dialog || !dialog->IsAllowUserInput())
                return result.has_value();
            _told += dialog->GetMessage() + " ";
            FindObjectInChildren(dialog->GetSceneObject(), button)->Get<AppButton>()->OnClick();
            return false;
        };
        RunUntil(answer);
    }
    static std::string DevicePath(const std::string& name)
    {
        return AssetBundleManager::CachePath + "/story/" + name + ".bdl";
    }

    // Files are served below this path, so the manager finds them while it asks for the same path,
    // the Japanese one.
    static constexpr const char* Root = "v111quorra/Android_Ja/";
    // Must stand before _server, whose folder is built from it: members are made in this order and
    // destroyed in the reverse one, so the folder outlives the server.
    const OwnFolder _folder;
    HttpServer _server{{.Folder = _folder + "/cdn"}};
    Ref<AssetBundleTree> _list = MakeRef<AssetBundleTree>();
    Handle<DownloadManager> _downloads;
    std::string _told;
    bool _cancelsAfterError = false;
};

} // namespace

TEST_F(DownloadTest, AsksAndFetchesWhatTheDeviceLacks)
{
    EXPECT_EQ(Download("No"), "fetch 5.7 MB? cancel");
    EXPECT_FALSE(std::filesystem::exists(DevicePath("a")));
    EXPECT_EQ(Download("Yes"), "fetch 5.7 MB? success");
    EXPECT_EQ(std::filesystem::file_size(DevicePath("c")), 2'000'000u);

    StartApp();
    EXPECT_EQ(Download("Yes", false), "success") << "everything is there, also after a restart";
    // One file is gone and one cut to a single byte. The quick check trusts what the app
    // remembers; the full one misses both, and 4,000,000 bytes read as 3.8 MB.
    std::filesystem::remove(DevicePath("a"));
    std::filesystem::resize_file(DevicePath("b"), 1);
    EXPECT_EQ(Download("Yes"), "success") << "the files themselves are not looked at";
    EXPECT_EQ(Download("Yes", false), "fetch 3.8 MB? success");

    // Three bytes are asked for as 0.1 MB, the least that is shown for a size above zero.
    Serve("d", "new");
    StartApp();
    EXPECT_EQ(Download("Yes"), "fetch 0.1 MB? success") << "the list is fresh after a start";
}

TEST_F(DownloadTest, GoesOnWhenThePlayerTriesAgain)
{
    _server.SetFault(
        {.What = HttpServer::Fault::Kind::BrokenBody, .Times = 1, .Path = "/" + std::string(Root) + "story/b"});
    EXPECT_EQ(Download("Yes"), "fetch 5.7 MB? [HashCheckError : story/b.bdl] success");
    // The whole content is compared, so nothing of the broken body may remain after the second
    // try.
    EXPECT_EQ(ReadWholeFile(DevicePath("b")), std::string(2'000'000, 'b'));

    // One file of 2,000,000 bytes is 1.9 MB. The removal is noticed because the next download
    // checks in full.
    std::filesystem::remove(DevicePath("b"));
    _server.SetFault(
        {.What = HttpServer::Fault::Kind::DroppedConnection, .Times = 1, .Path = "/" + std::string(Root) + "story/b"});
    EXPECT_EQ(Download("Yes", false), "fetch 1.9 MB? [DownloadError : story/b.bdl] success");
}

TEST_F(DownloadTest, ThePlayerMayChangeTheLanguageAgainAndAgain)
{
    // The last round is i = 50, which is even and so leaves Japanese, the language whose path the
    // server has. One round fewer would end in English, for which nothing is served.
    for (int i = 0; i < 51; ++i)
    {
        GameSetting::Lang = i % 2 ? LanguageType::English : LanguageType::Japanese;
        DownloadManager::ResetAssetBundlePath();
    }
    EXPECT_EQ(Download("Yes"), "fetch 5.7 MB? success");
}

TEST_F(DownloadTest, GivingUpIsNoSuccess)
{
    _cancelsAfterError = true;
    // No Times is given, and the fault is in force until it is cleared below.
    _server.SetFault({.What = HttpServer::Fault::Kind::BrokenBody, .Path = "/" + std::string(Root) + "story/b"});
    EXPECT_EQ(Download("Yes"), "fetch 5.7 MB? [HashCheckError : story/b.bdl] cancel");
    EXPECT_FALSE(std::filesystem::exists(DevicePath("b")));
    EXPECT_TRUE(_downloads->Downloads.empty());
    _server.SetFault({});
    // How much there is left to ask for depends on which other files had come before the cancel,
    // so just the end is compared.
    EXPECT_TRUE(Download("Yes").ends_with("success"));
}

TEST_F(DownloadTest, KnowsWhatCameAfterItsScreenHadGone)
{
    // Brings the list of bundles to the manager without fetching a bundle.
    Download("No");
    const Handle<SceneObject> screen = new SceneObject("Screen");
    // The routine belongs to a component of the screen and ends with it one frame later, while the
    // transfers it began must still arrive.
    screen->Add<CanvasGroup>()->Run(_downloads->DownloadBundle({}));
    FrameLoop::RunFrame();
    screen->Destroy();
    for (const char* name : {"a", "b", "c"})
        RunUntil([name] { return std::filesystem::exists(DevicePath(name)); });
    RunSeconds(1);

    StartApp();
    // This is the quick check, which doesn't look at the files. Success without a question means
    // that the manager itself noted the files that came after the screen had gone.
    EXPECT_EQ(Download("Yes"), "success");
}

TEST_F(DownloadTest, AsksForRoomUntilThereIsSome)
{
    using Storage = DownloadManager::CheckStorageSetting;
    std::optional<Storage::Result> result;
    const auto check = [&](int64_t size)
    {
        result.reset();
        _downloads->Run(DownloadManager::CheckStorageFree({.ByteSize = size,
            .EnableCancel = true,
            .CallbackResult = {this, [&result](Storage::Result value) { result = value; }}}));
    };
    check(1);
    EXPECT_EQ(result, Storage::Result::Success) << "at once";
    // No device has this much room: 2^60 bytes are 2^40 MB, the 1099511627776.0 in the message.
    check(int64_t(1) << 60);
    Answer("No", result);
    EXPECT_EQ(result, Storage::Result::Cancel);
    EXPECT_EQ(std::exchange(_told, {}), "1099511627776.0 MB lacks ");
}

TEST_F(DownloadTest, WithoutANetworkEveryDownloadFails)
{
    // Loads the list while there is still a network, so that the failure below is that of a bundle
    // and not of the list.
    EXPECT_EQ(Download("No"), "fetch 5.7 MB? cancel");
    _cancelsAfterError = true;
    _downloads->SetNetworkEnable(false);
    // Other files may fail as well, so the message is searched for and not compared as a whole.
    EXPECT_NE(Download("Yes").find("[DownloadError : story/a.bdl]"), std::string::npos);
    _downloads->SetNetworkEnable(true);
}

TEST_F(DownloadTest, KeepsTheListForPlayWithoutAServer)
{
    _downloads->EnableSaveBundleInfo = true;
    Download("Yes");
    const auto info = _downloads->LoadAssetBundleSaveInfo();
    ASSERT_TRUE(info);
    EXPECT_EQ(info->Bundles->Nodes.size(), 3u);

    // The new managers know no list. It has to come from the saved info, with no request to the
    // server.
    StartApp();
    EXPECT_FALSE(DownloadManager::ExistsBundleList());
    _downloads->SetAssetBundleSaveInfo(info);
    EXPECT_TRUE(DownloadManager::ExistsBundleList());
}

TEST_F(DownloadTest, KnowsWhenTheServerHasAnotherList)
{
    const auto load = [this]
    {
        _downloads->StartLoadCheckSum(0);
        while (!_downloads->IsIdle())
            FrameLoop::RunFrame();
    };
    Download("No");
    load();
    EXPECT_FALSE(_downloads->IsNeedBundleListUpdate());
    Serve("d", "new");
    // The argument is how old the last check may be: 0 asks again, while 60 finds the check just
    // made recent enough and starts nothing.
    _downloads->StartLoadCheckSum(60);
    EXPECT_TRUE(_downloads->IsIdle()) << "it was asked for a moment ago";
    load();
    EXPECT_TRUE(_downloads->IsNeedBundleListUpdate());
}

TEST_F(DownloadTest, StoriesComeInSilence)
{
    _list->Nodes[1]->Tags = List<Text>(std::vector<Text>{"drama1000001"});
    // Publishes the list again, and with it the tag that was just put on "b"; without this the
    // server would still have the list without it.
    Serve("d", "new");
    Download("No");
    // No bundle has a tag for the second story, which must not keep the first from coming.
    _downloads->Run(_downloads->DownloadDramaResource({1000001, 1000002}));
    RunUntil([] { return std::filesystem::exists(DevicePath("b")); });
    EXPECT_FALSE(std::filesystem::exists(DevicePath("a")));
    EXPECT_EQ(_told, "");
    // 2161 hours are one more than 90 days. A bundle without a noted use does not expire, so this
    // also proves that the download noted one.
    EXPECT_TRUE(DownloadManager::IsExpireBundle(TimeUtil::ServerTime() + Span{2161 * TicksPerHour}, _list->Nodes[1]))
        << "it counts as used today";
}

TEST_F(DownloadTest, StoriesAreForgottenAfterAWhile)
{
    AssetBundleNode story, film, other;
    story.Path = "s.bdl";
    story.Tags = List<Text>(std::vector<Text>{"drama1000001"});
    film.Path = "f.mp4";
    // The ending is compared with its case, so "MP4" is not taken for a film.
    other.Path = "f.MP4";
    EXPECT_TRUE(DownloadManager::IsTargetBundleLog(&story));
    EXPECT_TRUE(DownloadManager::IsTargetBundleLog(&film));
    EXPECT_FALSE(DownloadManager::IsTargetBundleLog(&other));
    film.Local = true;
    EXPECT_FALSE(DownloadManager::IsTargetBundleLog(&film));

    const Time now = TimeUtil::ServerTime();
    // The extra minute puts 90 * 24 hours just past the limit and leaves 90 * 24 - 1 hours 59
    // minutes short of it. It also outweighs the moment between taking now and noting the use.
    const auto after = [now](int64_t hours) { return now + Span{hours * TicksPerHour + TicksPerMinute}; };
    EXPECT_FALSE(DownloadManager::IsExpireBundle(after(9999), &story)) << "it was never used";
    DownloadManager::SaveLogUseBundle(&story, false);
    EXPECT_FALSE(DownloadManager::IsExpireBundle(after(90 * 24 - 1), &story));
    EXPECT_TRUE(DownloadManager::IsExpireBundle(after(90 * 24), &story));
    // The distance counts in both directions: this is 2160 hours and 59 minutes before the use.
    EXPECT_TRUE(DownloadManager::IsExpireBundle(after(-90 * 24 - 1), &story)) << "a clock that was set back";
    DownloadManager::ClearLog();
    EXPECT_FALSE(DownloadManager::IsExpireBundle(after(9999), &story));
}

// What the build has packed, as players get it.
TEST_F(DownloadTest, EverythingThatWasPackedCanBeLoaded)
{
    const HttpServer server{{.Folder = Folders::BuiltIn() + "/assets"}};
    DownloadManager::CdnRoot = server.Uri();
    _downloads->StartLoadBundleList(0);
    while (!_downloads->IsIdle())
        FrameLoop::RunFrame();
    const auto bundles = AssetBundleManager::Instance()->Bundles();
    ASSERT_TRUE(bundles);
    // Holds the states so that they can be asked once all loads, which run side by side, are over.
    std::vector<Ref<LoadState<std::string>>> loads;
    for (const auto& asset : bundles->Map)
        loads.push_back(AssetManager::Instance()->Load<std::string>(std::string(asset.first)));
    RunUntil([] { return !AssetManager::Instance()->IsLoading(); });
    for (const auto& load : loads)
        EXPECT_EQ(load->Status(), LoadStatus::Complete) << load->Address().Path;
    // Decide retries after an error, so a load could end well in spite of one; its message would
    // still stand here.
    EXPECT_EQ(_told, "");
}

TEST(DownloadSizes, ReadWell)
{
    // Sizes above zero are lifted to at least 0.1, and 115,343 bytes are 0.11 MB, shown as 0.1.
    // Zero and below give "0 MB" without a decimal.
    const std::pair<int64_t, const char*> sizes[] = {
        {-1, "0 MB"}, {0, "0 MB"}, {1, "0.1 MB"}, {115'343, "0.1 MB"}, {1 << 20, "1.0 MB"}, {3 << 19, "1.5 MB"}};
    for (const auto& [size, text] : sizes)
        EXPECT_EQ(DownloadManager::GetByteSizeToDisplaySizeStr(size), text);

    // 0.09 percent reads as 0.0, whereas 99.99 percent is rounded up to 100.0.
    const std::pair<float, const char*> rates[] = {{0.0009f, "0.0"}, {0.25f, "25.0"}, {0.9999f, "100.0"}, {1, "100.0"}};
    for (const auto& [rate, text] : rates)
        EXPECT_EQ(DownloadProgressBar::RateData::GetRateStr(rate), text);
    // More than the total still counts as full, and a total of zero gives 0 in place of a division
    // by it.
    EXPECT_EQ((DownloadProgressBar::RateData{.Total = 10, .Current = 20}.GetRateNormalized()), 1);
    EXPECT_EQ(DownloadProgressBar::RateData().GetRateNormalized(), 0);
}
