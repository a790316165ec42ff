#include "base/Codec.hpp"
#include "records/protocol/sns.hpp"
#include "server/blog/Microblog.hpp"
#include "tests/Main.hpp"

#include <filesystem>

using namespace Server;

TEST(Microblog, ShowsWhatWasPostedUntilTheEnd)
{
    const std::string folder = testing::TempDir() + "blog";
    std::filesystem::remove_all(folder);
    const auto post = MakeRef<BlogPost>();
    post->Author = "tarry_7919";
    post->Message = "<b>Back</b> & dry\n#hovra";
    post->Picture = "a picture";
    EXPECT_EQ(Microblog(folder).Run("Post", Pack(post), {}).Status, 200);
    EXPECT_EQ(Microblog(folder).Run("Post", "nonsense", {}).Status, 400);

    Microblog again(folder); // the server was started anew
    const std::string page = again.Run("User/tarry_7919", "", {}).Body;
    EXPECT_NE(page.find("&lt;b&gt;Back&lt;/b&gt; &amp; dry"), page.npos) << page;
    EXPECT_NE(again.Run("Tag/hovra", "", {}).Body.find("dry"), std::string::npos);
    EXPECT_EQ(again.Run("Tag/hov", "", {}).Body.find("dry"), std::string::npos) << "another tag";
    const size_t picture = page.find("Picture/");
    ASSERT_NE(picture, page.npos);
    EXPECT_EQ(again.Run(page.substr(picture, page.find('"', picture) - picture), "", {}).Body, "a picture");
    EXPECT_EQ(again.Run("Picture/../posts.json", "", {}).Status, 404);
}
