#include "server/game/AccountStore.hpp"

#include "base/Codec.hpp"
#include "base/SafeFile.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <csignal>
#include <filesystem>
#include <random>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace Server;

namespace
{

Ref<ServerAccount> MakeAccount(int64_t userId, int64_t runCount)
{
    const auto account = MakeRef<ServerAccount>();
    account->UserId = userId;
    account->RunCount = runCount;
    return account;
}

} // namespace

TEST(AccountStore, WhoeverChangesTogetherIsSavedTogetherThoughTheServerIsKilled)
{
    const OwnFolder folder;
    std::mt19937 random(5);
    for (int kills = 0; kills < 30; ++kills)
    {
        int begun[2];
        ASSERT_EQ(pipe(begun), 0);
        const pid_t server = fork();
        if (!server)
        {
            AccountStore players(folder);
            for (int64_t count = 1; players.SaveTogether({MakeAccount(1, count), MakeAccount(2, count)}); ++count)
                if (count == 1 && write(begun[1], "!", 1) != 1)
                    break;
            _exit(1);
        }
        close(begun[1]); // or it would wait for ever for a server that can't save
        char mark = 0;
        EXPECT_EQ(read(begun[0], &mark, 1), 1);
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 5000));
        kill(server, SIGKILL);
        waitpid(server, nullptr, 0);
        close(begun[0]);

        const AccountStore players(folder);
        ASSERT_EQ(players.All().size(), 2u);
        EXPECT_EQ(players.FindByUserId(1)->RunCount, players.FindByUserId(2)->RunCount);
    }
}

TEST(AccountStore, NobodyChangesAloneWhoShouldChangeWithAnother)
{
    const OwnFolder folder;
    AccountStore players(folder);
    ASSERT_TRUE(players.SaveTogether({MakeAccount(1, 1), MakeAccount(2, 1)}));
    std::filesystem::remove(folder + "/2.player");
    std::filesystem::create_directories(folder + "/2.player/in the way");
    EXPECT_FALSE(players.SaveTogether({MakeAccount(1, 2), MakeAccount(2, 2)}));
    EXPECT_EQ(players.FindByUserId(1)->RunCount, 1);

    // killed in between, and started anew while there is no room
    const List<Ref<ServerAccount>> both{MakeAccount(1, 3), MakeAccount(2, 3)};
    ASSERT_TRUE(WriteFileSafely(folder + "/together", Compress(Pack(both))));
    EXPECT_THROW(AccountStore{folder}, std::runtime_error);
    std::filesystem::remove_all(folder + "/2.player");
    const AccountStore later(folder);
    ASSERT_TRUE(later.FindByUserId(2));
    EXPECT_EQ(later.FindByUserId(2)->RunCount, 3);
}
