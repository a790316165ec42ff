/*
 * Checks how failed requests are gathered into batches and answered by one handler. Request()
 * passes a new error to the manager, and the handler, a coroutine that lasts several frames,
 * writes the ids of its batch between brackets before it answers. The text thus shows which errors
 * were asked about together, and KeepWaiting() whether an error is still open.
 */
#include "core/ErrorBase.hpp"
#include "core/ErrorManager.hpp"
#include "engine/Clock.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

struct LostLine final : ErrorBase, INetworkError
{
    explicit LostLine(int64_t id) : ErrorBase(id, "") {}
};
struct LostFile final : ErrorBase, IDownloadError
{
    explicit LostFile(int64_t id) : ErrorBase(id, "") {}
};
// Cannot be answered.
struct DeadLine final : ErrorBase, INetworkError
{
    explicit DeadLine(int64_t id) : ErrorBase(id, "") {}
    // Both answers are swallowed, so the error is still open when Handle() has finished.
    void Retry() override {}
    void Abort() override {}
};

class ErrorManagerTest : public testing::Test, public Tracked
{
public:
    void SetUp() override
    {
        Clock::Start(true);
        _manager = (new SceneObject("Errors"))->Add<ErrorManager>();
    }
    void TearDown() override { Scene::Clear(); }

    template <class T>
    Ref<IError> Request(int64_t id)
    {
        Ref<IError> error = MakeRef<T>(id);
        _manager->RequestError(error);
        return error;
    }
    // Tells the batch, asks for two frames, then retries downloads and aborts the rest.
    Routine Handle(ErrorManager::Controller controller)
    {
        _told += "[";
        for (const auto& error : controller.Errors)
            _told += std::to_string(error->ErrorId());
        // If another batch began during these frames, its "[" would show up before this one's "]".
        co_yield Frame{};
        co_yield Frame{};
        controller.Retry<IDownloadError>();
        controller.Abort<INetworkError>();
        _told += "]";
    }

    ErrorManager* _manager = nullptr;
    std::string _told;
};

} // namespace

TEST_F(ErrorManagerTest, AsksOnceForWhatFailedTogether)
{
    const auto early = Request<LostLine>(1);
    RunFrames(5);
    EXPECT_TRUE(_manager->HasError<INetworkError>());
    EXPECT_TRUE(early->KeepWaiting()) << "without a handler nothing is lost";

    _manager->SetCallback({this, &ErrorManagerTest::Handle});
    // No frame runs after SetCallback(), yet 1 is told alone: what was already waiting forms the
    // first batch, and these two share the next.
    const auto late = Request<LostFile>(2), later = Request<LostLine>(3);
    RunFrames(12);
    EXPECT_EQ(_told, "[1][23]");
    EXPECT_FALSE(early->KeepWaiting() || late->KeepWaiting() || later->KeepWaiting());
    EXPECT_FALSE(_manager->IsError());
}

TEST_F(ErrorManagerTest, WhatIsNotAnsweredComesBackAndHoldsUpTheRest)
{
    _manager->SetCallback({this, &ErrorManagerTest::Handle});
    Request<DeadLine>(1);
    Request<LostFile>(2);
    RunFrames(4);
    // Arrives after the first batch was told. Error 1 keeps coming back alone, so 3 doesn't get
    // its turn.
    Request<LostFile>(3);
    RunFrames(20);
    // Just the start is compared, as the number of further rounds depends on the frames run.
    EXPECT_EQ(_told.substr(0, 10), "[12][1][1]");
    EXPECT_EQ(_told.find('3'), std::string::npos);
}
