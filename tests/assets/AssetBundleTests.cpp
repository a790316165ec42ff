/*
 * Runs the whole way of a bundle, from a real HTTP server on a temporary folder through download,
 * check and opening to the finished asset. AddBundle writes a bundle and the list into the
 * server's folder, InstallList hands the client a copy of that list, and Finish runs frames until
 * a load has ended. From then on the two lists can drift apart, which several tests use.
 * TakeFetched shows what was requested, and _errors records each question about a failure and
 * answers it with retry or giving up. The last test reads a scrambled file without server or
 * client.
 */
#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleLoadSelector.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "assets/bundle/ScrambleStream.hpp"
#include "base/SafeFile.hpp"
#include "engine/assets/BuiltInAssets.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"
#include "net/Http2Manager.hpp"
#include "net/protocol/Hash.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <algorithm>
#include <filesystem>
#include <mutex>

using namespace App;
using Server::HttpServer;

namespace
{

// A content server with bundles that each test makes, and a client that knows only their list.
class AssetBundleTest : public testing::Test, public Tracked
{
public:
    using Story = std::string;
    // As the scramble argument of AddBundle, a value below zero scrambles the bundle with
    // BundleScrambler, a positive one puts that many filler bytes before it, and zero leaves it
    // plain. The node carries the same number to the client.
    static constexpr int Scrambled = -1;

    void SetUp() override
    {
        Clock::Start(true);
        // The client's files go into a folder apart from the server's, so a bundle is on the
        // device only once it has been fetched.
        Folders::Start(_folder + "/device");
        auto* object = new SceneObject("Boot");
        object->Add<ErrorManager>();
        _errors.Begin();
        _errors.IsRetry = true;
        // Without retries of its own, the HTTP layer passes every failure on, and a test can count
        // on one entry in Told for each.
        object->Add<Http2Manager>()->Initialize({.RetryCount = 0});
        _assets = object->Add<AssetManager>();
        _assets->LoadSelectors = {MakeRef<AssetBundleLoadSelector>()};
        _manager = object->Add<AssetBundleManager>();
        ASSERT_TRUE(AssetBundleManager::SetCdnUri(_server->Uri()));
    }
    // The managers go first, while the server and the folder, being members, are still there.
    void TearDown() override { Scene::Clear(); }
    Routine FetchList(Answer<bool> isThere) { *isThere = bool(co_await _manager->DownloadBundleList()); }

    // A bundle with the assets "NAME/a" and "NAME/b", which are their own texts.
    Ref<AssetBundleNode> AddBundle(const std::string& name, std::vector<int32_t> needs = {}, int scramble = 0)
    {
        BundleContents contents;
        for (const std::string& asset : {name + "/a", name + "/b"})
        {
            // Inside the bundle the file is story/cup/a.txt, while the asset is called cup/a. Its
            // text is its own name, so a result shows which asset it came from.
            contents.Files["story/" + asset + ".txt"] = asset;
            contents.Assets[asset] = {"story/" + asset + ".txt"};
            // The node isn't in the list yet, so the size is the place it is about to take: 0 for
            // the first bundle, 1 for the second. The numbers in needs are places of the same
            // kind.
            _list->Map[asset] = int32_t(_list->Nodes.size());
        }
        std::string bytes = std::string(size_t(std::max(scramble, 0)), '#') + PackBundle(contents);
        if (scramble < 0)
            BundleScrambler.Obfuscate(bytes.data(), bytes.size(), 0, int64_t(bytes.size()));
        const auto node = MakeRef<AssetBundleNode>();
        node->Path = "bundles/" + name + ".bdl";
        node->Scramble = scramble;
        node->Dependencies = List<int32_t>(std::move(needs));
        // Has to come before Serve, which writes the whole list.
        _list->Nodes.push_back(node);
        Serve(node, bytes);
        return node;
    }
    // Also used to replace a bundle later on. The node is changed along with the file, so the
    // server's list fits what it serves, while a client with an earlier copy still expects the old
    // hash.
    void Serve(const Ref<AssetBundleNode>& node, const std::string& bytes)
    {
        // Taken over the bytes as they are sent, filler and scrambling included.
        node->Hash = ToHex(ComputeHash(HashAlgorithm::Md5, bytes));
        node->Size = int64_t(bytes.size());
        ASSERT_TRUE(WriteFileSafely(_folder + "/cdn/" + std::string(node->Path), bytes));
        ServeList();
    }
    void ServeList() const
    {
        ASSERT_TRUE(WriteFileSafely(_folder + "/cdn/files.json", ToJson(_list)));
        ASSERT_TRUE(WriteFileSafely(_folder + "/cdn/sum.json", ToJson(MakeRef<AssetBundleCheckSum>())));
    }
    // As the client has it: a copy, so that a test can change the server's.
    void InstallList() const
    {
        // The nodes are shared references, so copying the tree alone would let a change on the
        // server reach the client. Going through JSON makes new nodes.
        Ref<AssetBundleTree> copy;
        ASSERT_TRUE(FromJson(ToJson(_list), copy));
        ASSERT_TRUE(_manager->SetBundleList(copy));
    }

    Ref<LoadState<Story>> Load(const std::string& path) const { return _assets->Load<Story>(path); }
    // Gives the text of the asset, "aborted" if the load ended in an error, or "none" if it ended
    // without a result.
    std::string Finish(const Ref<ILoadState>& state) const
    {
        RunUntil([&] { return state->IsDone(); });
        // The cast holds because the tests pass in only states that Load made.
        const auto story = static_cast<const LoadState<Story>*>(state.get())->Result();
        return state->IsError() ? "aborted" : story ? *story : "none";
    }
    std::string Finish(const std::string& path) const { return Finish(Load(path)); }
    // Names are each followed by a space, so counting spaces counts requests. Taking them also
    // empties the record, and the next call tells only what came after.
    std::string TakeFetched() // what the client has asked the server for
    {
        const std::lock_guard guard(_lock);
        return std::exchange(_fetched, {});
    }

    // The order of these members matters: the server uses the folder, the lock and the record, so
    // they are made before it and destroyed after it.
    const OwnFolder _folder;
    std::mutex _lock;
    std::string _fetched;
    // The handler only notes the last part of the path, such as "cup.bdl " for bundles/cup.bdl.
    // Its empty answer leaves the request to the server, which then sends the file from its
    // folder.
    std::unique_ptr<HttpServer> _server =
        std::make_unique<HttpServer>(HttpServer::Setting{.OnRequest =
                                                             [this](const HttpServer::Request& request)
            {
                const std::lock_guard guard(_lock);
                _fetched += request.Path.substr(request.Path.rfind('/') + 1) + " ";
                return std::optional<HttpServer::Answer>();
            },
            .Folder = _folder + "/cdn"});

    AssetManager* _assets = nullptr;
    AssetBundleManager* _manager = nullptr;
    // The server's list, which tests may change at will; the client gets copies.
    Ref<AssetBundleTree> _list = MakeRef<AssetBundleTree>();
    ErrorAnswers _errors;
};

} // namespace

TEST_F(AssetBundleTest, BundlesAreFetchedOnceAndStayOpenWhileTheyAreNeeded)
{
    AddBundle("shared");
    AddBundle("cup", {0}, Scrambled);
    AddBundle("saucer", {0}, 100);
    InstallList();
    // Neither case nor extension counts: Cup/A.txt is the asset cup/a.
    const auto cup = Load("Cup/A.txt"), other = Load("cup/b"), saucer = Load("saucer/a");
    EXPECT_EQ(Finish(cup) + Finish(other) + Finish(saucer), "cup/acup/bsaucer/a");
    const std::string fetched = TakeFetched();
    // One request each for shared, cup and saucer, though cup was asked for twice and shared is
    // needed by two bundles.
    EXPECT_EQ(std::ranges::count(fetched, ' '), 3) << fetched;
    // The files of a bundle can be read as built-in ones only while it is open, so an empty text
    // means that it is closed.
    const auto isOpen = [](const std::string& name) { return !LoadBuiltIn("story/" + name + "/a.txt").empty(); };

    cup->Unload();
    other->Unload();
    EXPECT_TRUE(isOpen("cup")) << "until the next clear";
    // Nobody holds cup any more, so it closes. The load of saucer is still held, which keeps
    // saucer open and shared with it.
    _assets->Clear(true, false);
    EXPECT_FALSE(isOpen("cup"));
    EXPECT_TRUE(isOpen("shared") && isOpen("saucer"));
    EXPECT_EQ(*_assets->GetObject<Story>("cup/a"), "cup/a") << "the file is there: no need to wait";
    // The forced clear closes saucer as well, although its load was never released. The files stay
    // on the device, so the next load makes no request.
    _assets->ForceClear(true, false);
    EXPECT_FALSE(isOpen("shared") || isOpen("saucer") || isOpen("cup"));
    EXPECT_EQ(Finish("saucer/a"), "saucer/a");
    EXPECT_EQ(TakeFetched(), "");

    // Now the files go too. The clear after it closes what is open, or saucer could still be
    // answered from memory.
    _manager->ClearCache();
    _assets->ForceClear(true, false);
    EXPECT_FALSE(_assets->GetObject<Story>("saucer/a")) << "it has to be fetched first";
    EXPECT_EQ(Finish("saucer/a"), "saucer/a");
    EXPECT_EQ(_errors.Told, "");
}

TEST_F(AssetBundleTest, BundlesThatNeedEachOtherDontWaitForEver)
{
    AddBundle("hen", {1});
    // Egg needs hen, itself and salt, while hen needs egg. Waiting for every needed bundle to be
    // complete would never end here.
    AddBundle("egg", {0, 1, 2});
    AddBundle("salt");
    InstallList();
    const auto hen = Load("hen/a"), egg = Load("egg/b");
    EXPECT_EQ(Finish(hen) + Finish(egg), "hen/aegg/b");
    hen->Unload();
    _assets->Clear(true, false);
    // Hen was released, but egg still needs it.
    EXPECT_FALSE(LoadBuiltIn("story/hen/a.txt").empty());
    egg->Unload();
    _assets->Clear(true, false);
    // With both released all three close, so the circle doesn't keep itself open.
    for (const char* name : {"hen", "egg", "salt"})
        EXPECT_TRUE(LoadBuiltIn("story/" + std::string(name) + "/a.txt").empty()) << name;
}

TEST_F(AssetBundleTest, AListThatPointsElsewhereIsRefused)
{
    // The bundle names itself as needed, which is allowed and gives the last case an entry to
    // overwrite. As the only bundle has place 0, place 1 already lies outside the list.
    AddBundle("cup", {0});
    InstallList();
    struct Case
    {
        const char* Name;
        std::function<void(AssetBundleTree&)> Break;
    };
    for (const Case& test :
        std::vector<Case>{
            {"path", [](auto& list) { list.Nodes[0]->Path = "../cup.bdl"; }},
            {"absolute path", [](auto& list) { list.Nodes[0]->Path = "/etc/cup.bdl"; }},
            {"unchecked file", [](auto& list) { list.Nodes[0]->Hash = ""; }},
            {"no bundle", [](auto& list) { list.Nodes[0] = nullptr; }},
            {"place of an asset", [](auto& list) { list.Map["wild"] = 1; }},
            {"place below zero", [](auto& list) { list.Map["wild"] = -1; }},
            {"needed bundle", [](auto& list) { list.Nodes[0]->Dependencies[0] = 1'000'000; }},
        })
    {
        // A new copy for each case, so that just one thing is wrong with it.
        Ref<AssetBundleTree> list;
        ASSERT_TRUE(FromJson(ToJson(_list), list));
        test.Break(*list);
        EXPECT_FALSE(_manager->SetBundleList(list)) << test.Name;
    }
    EXPECT_TRUE(_manager->ExistsInBundles("cup/a")) << "the old one stands";
}

TEST_F(AssetBundleTest, AListIsAskedAboutUntilItComesOrIsGivenUp)
{
    AddBundle("cup");
    // AddBundle writes only files.json. The encrypted form of the list, which is asked for when
    // IsJson is off, isn't there yet.
    const std::string file = _folder + "/cdn/files.data";
    const std::string whole = FileCryptor.Encrypt(Serializer::ToBytes(SerializeType::MessagePack, _list)).value();
    _manager->IsJson = false;
    const auto fetch = [&]
    {
        const Answer<bool> isThere;
        Coroutine coroutine;
        coroutine.Start(FetchList(isThere));
        // The coroutine belongs to no scene object, so the condition moves it on each time it is
        // checked, while RunUntil lets the frames pass.
        RunUntil(
            [&]
            {
                coroutine.Update();
                return !coroutine.IsRunning();
            });
        EXPECT_FALSE(_manager->IsLoadingList());
        return *isThere;
    };
    // One fetch meets three states of the file: missing, then without its first 16 bytes, then
    // whole. Each failure puts the next state in place before the retry, hence the two different
    // errors below.
    _errors.Mend = [&]
    {
        ASSERT_TRUE(WriteFileSafely(file, whole.substr(16)));
        _errors.Mend = [&] { ASSERT_TRUE(WriteFileSafely(file, whole)); };
    };
    EXPECT_TRUE(fetch());
    EXPECT_EQ(_errors.Told, "[download error : files.data][deserialize error : files.data]");
    EXPECT_TRUE(_manager->ExistsInBundles("Cup/A.png"));

    _list->Nodes[0]->Path = "../../cup.bdl";
    ASSERT_TRUE(
        WriteFileSafely(file, FileCryptor.Encrypt(Serializer::ToBytes(SerializeType::MessagePack, _list)).value()));
    // This list can be read but is refused for its path, and a retry would bring the same one
    // again.
    _errors.IsRetry = false;
    EXPECT_FALSE(fetch());
    EXPECT_TRUE(_manager->ExistsInBundles("cup/a")) << "the old one stands";
}

TEST_F(AssetBundleTest, WhatComesWithTheAppIsNeverFetched)
{
    AddBundle("cup")->Local = true;
    AddBundle("saucer", {0});
    ServeList();
    // The server's folder also plays the app's own. Both bundle files lie there, but only cup is
    // marked as local, so saucer still has to be fetched.
    AssetBundleManager::LocalAssetPath = _folder + "/cdn";
    ASSERT_TRUE(_manager->LoadBundleList());
    ASSERT_TRUE(_manager->LoadCheckSum());
    ASSERT_TRUE(WriteFileSafely(_folder + "/cdn/revision.txt", "7th"));
    _manager->LoadRevision();
    EXPECT_EQ(_manager->Revision(), "7th");
    EXPECT_TRUE(_manager->ExistsAssetDependencies("cup/a", false));
    std::vector<Ref<AssetBundleNode>> missing;
    // Only what is absent is collected: saucer itself, but not cup, which it needs and which is
    // there.
    EXPECT_FALSE(_manager->ExistsAssetDependencies("saucer/a", false, &missing));
    ASSERT_EQ(missing.size(), 1U);
    EXPECT_EQ(missing[0]->Path, "bundles/saucer.bdl");
    EXPECT_EQ(Finish("saucer/a"), "saucer/a");
    EXPECT_EQ(TakeFetched(), "saucer.bdl ");

    std::filesystem::remove(_folder + "/cdn/files.json");
    EXPECT_FALSE(_manager->LoadBundleList());
    EXPECT_TRUE(_manager->Bundles()) << "the old one stands";
}

TEST_F(AssetBundleTest, ADamagedFileIsFetchedAnew)
{
    ExpectErrors();
    const auto cup = AddBundle("cup");
    InstallList();
    EXPECT_EQ(Finish("cup/a"), "cup/a");
    const std::string path = AssetBundleManager::GetPath(cup), whole = ReadWholeFile(path).value_or("");
    std::string wrongByte = whole; // in what the asset says, where no bundle notices it
    // The second cup/a in the file becomes mup/a. The length stays the same and the bundle would
    // still open, so only the hash can tell.
    wrongByte.replace(wrongByte.find("cup/a", wrongByte.find("cup/a") + 1), 1, "m");
    for (const std::string& damaged : {whole.substr(0, 50), wrongByte})
    {
        // An open bundle isn't read again, so it is closed before its file is damaged.
        _assets->ForceClear(true, false);
        ASSERT_TRUE(WriteFileSafely(path, damaged));
        TakeFetched();
        _errors.Told.clear();
        EXPECT_EQ(Finish("cup/a"), "cup/a");
        EXPECT_EQ(_errors.Told, "[LoadError : bundles/cup.bdl]");
        EXPECT_EQ(TakeFetched(), "cup.bdl ");
    }
}

TEST_F(AssetBundleTest, AFileOfANewerListIsFetchedWithThatList)
{
    const auto cup = AddBundle("cup");
    InstallList();
    // The client still has the old hash for cup. The new file fails that check, and the retry
    // brings the newer list along with it.
    Serve(cup, PackBundle({.Files = {{"story/new.txt", "new"}}, .Assets = {{"cup/a", {"story/new.txt"}}}}));
    EXPECT_EQ(Finish("cup/a"), "new");
    EXPECT_EQ(_errors.Told, "[HashCheckError : bundles/cup.bdl]");
    EXPECT_TRUE(_manager->IsValid(cup));

    // What is in no list is looked for in a newer one, once for all who ask.
    AddBundle("spoon");
    TakeFetched();
    const auto first = Load("spoon/a"), second = Load("spoon/b");
    EXPECT_EQ(Finish(first) + Finish(second), "spoon/aspoon/b");
    const std::string fetched = TakeFetched();
    // Three requests serve both loads together, so the second one joined the search of the first.
    EXPECT_EQ(std::ranges::count(fetched, ' '), 3) << fetched;
    _errors.IsRetry = false;
    _errors.Told.clear();
    // No list has fork, and with retries this would be asked for ever.
    EXPECT_EQ(Finish("fork/a"), "aborted");
    EXPECT_EQ(_errors.Told, "[bundle not found in list after load list : fork/a]");
}

TEST_F(AssetBundleTest, WhatIsGivenUpKeepsNobodyWaiting)
{
    AddBundle("shared");
    AddBundle("cup", {0});
    InstallList();
    // Cup itself could be fetched, but it can't open without shared, so the failure of shared ends
    // the load of cup.
    std::filesystem::remove(_folder + "/cdn/bundles/shared.bdl");
    _errors.IsRetry = false;
    EXPECT_EQ(Finish("cup/a"), "aborted");
    EXPECT_EQ(_errors.Told, "[DownloadError : bundles/shared.bdl]");
    EXPECT_EQ(Finish("cup/b"), "aborted") << "until a clear has dropped the bundle";

    _assets->ForceClear(true, false);
    // The server now takes requests without answering, so the load can end only by being given up.
    // The frames that follow let the download get under way first.
    _server->SetFault({.What = HttpServer::Fault::Kind::NoAnswer});
    const auto cup = Load("shared/b");
    RunFrames(5);
    _manager->LoadManager.ClearDownloadRequests();
    EXPECT_EQ(Finish(cup), "aborted");
    EXPECT_FALSE(_assets->IsLoading());
}

TEST_F(AssetBundleTest, ANeededBundleInAnotherVersionLeavesOnlyTheWayBack)
{
    const auto shared = AddBundle("shared");
    AddBundle("cup", {0});
    InstallList();
    EXPECT_EQ(Finish("shared/a"), "shared/a");
    // The old shared is still open when the newer list names another hash for it. Cup would have
    // to open on top of a version its list doesn't mean, so it is refused.
    Serve(shared, PackBundle({}));
    InstallList();
    _errors.IsRetry = false;
    EXPECT_EQ(Finish("cup/a"), "aborted");
    EXPECT_EQ(_errors.Told, "[DependencyHashDiffError : bundles/cup.bdl]");
}

TEST_F(AssetBundleTest, TheRecordOfTheFilesIsWrittenWhenNothingElseHappens)
{
    const auto cup = AddBundle("cup"), saucer = AddBundle("saucer");
    InstallList();
    const std::string file = _manager->LocalHashListPath() + ".save";
    _manager->UpdateHash(cup);
    // One changed hash and five frames leave no file yet; after the second change a single frame
    // writes it.
    RunFrames(5);
    EXPECT_FALSE(std::filesystem::exists(file));
    _manager->UpdateHash(saucer);
    FrameLoop::RunFrame();
    EXPECT_TRUE(std::filesystem::exists(file));
    EXPECT_FALSE(_manager->ChangeHash());
    // Reads the record back from disk, so the check that follows is about what was written and not
    // about what was in memory.
    _manager->LoadLocalHashList(_manager->LocalHashListPath());
    EXPECT_TRUE(_manager->IsValid(cup) && _manager->IsValid(saucer));

    std::filesystem::remove(file);
    std::filesystem::create_directory(file); // in its way, as a full device would be
    // The hash is dropped even though nothing can be written at that moment. Once the way is free,
    // time alone has to bring the record to disk, without another change.
    EXPECT_TRUE(_manager->DeleteLocalHash(saucer->Path, true));
    std::filesystem::remove(file);
    RunSeconds(15);
    _manager->LoadLocalHashList(_manager->LocalHashListPath());
    EXPECT_TRUE(_manager->IsValid(cup));
    EXPECT_FALSE(_manager->IsValid(saucer));
}

TEST(ScrambleStream, ReadsInAnyPieces)
{
    std::string plain(1000, '\0');
    // Neighbouring bytes differ, so a read that is one off shows: byte 36 is 252 and byte 37 is 3.
    for (size_t i = 0; i < plain.size(); ++i)
        plain[i] = char(i * 7);
    std::string scrambled = plain;
    BundleScrambler.Obfuscate(scrambled.data(), scrambled.size(), 0, int64_t(scrambled.size()));
    EXPECT_NE(scrambled.substr(0, 100), plain.substr(0, 100));
    // Only the first 256 bytes are changed; the rest is the same in both.
    EXPECT_EQ(scrambled.substr(256), plain.substr(256));
    const OwnFolder folder;
    const std::string path = folder + "/scrambled";
    ASSERT_TRUE(WriteFileSafely(path, scrambled));

    ScrambleStream stream(FileStream::Open(path), BundleScrambler);
    // The pieces cross the border at 256, take in everything, start right at the border, and lie
    // at an odd place before it. The last two run out: 990 has 10 of 50 bytes left and 1000 has
    // none. The starts also jump back and forth, so nothing may depend on reading in order.
    for (const auto& [start, count] : {std::pair(250, 20), {0, 1000}, {256, 10}, {3, 11}, {990, 50}, {1000, 5}})
    {
        std::string block(size_t(count), '?');
        stream.Seek(start);
        const size_t read = stream.Read(block.data(), block.size());
        EXPECT_EQ(block.substr(0, read), plain.substr(size_t(start), size_t(count))) << start;
        EXPECT_EQ(block.substr(read), std::string(block.size() - read, '?')) << "what wasn't read stays as it is";
    }
}
