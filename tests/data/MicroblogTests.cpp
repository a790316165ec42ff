#include "base/Codec.hpp"
#include "base/SafeFile.hpp"
#include "records/protocol/sns.hpp"
#include "server/blog/Microblog.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

using namespace Server;

TEST(Microblog, ShowsFilms)
{
    const OwnFolder folder;
    Microblog blog(folder);
    EXPECT_EQ(
        blog.Run("Post", Pack(MakeRef<BlogPost>(BlogPost{.Author = "tarry", .Picture = "OggS film"})), {}).Status, 200);
    const std::string page = blog.Run("User/tarry", "", {}).Body;
    const size_t film = page.find("Picture/");
    ASSERT_NE(film, page.npos);
    EXPECT_NE(page.find("<video"), page.npos);
    const auto answer = blog.Run(page.substr(film, page.find('"', film) - film), "", {});
    EXPECT_EQ(answer.Body, "OggS film");
    EXPECT_EQ(answer.ContentType, "video/ogg");
}

TEST(Microblog, APictureThatIsSentAgainStandsThereOnce)
{
    const OwnFolder folder;
    Microblog blog(folder);
    const auto send = [&blog](const char* picture)
    { return blog.Run("Post", Pack(MakeRef<BlogPost>(BlogPost{.Author = "tarry", .Picture = picture})), {}).Status; };
    EXPECT_EQ(send("a picture"), 200);
    const std::string page = blog.Run("User/tarry", "", {}).Body;
    EXPECT_EQ(send("a picture"), 200);
    EXPECT_EQ(blog.Run("User/tarry", "", {}).Body, page);
    EXPECT_EQ(send("another"), 200);
    EXPECT_NE(blog.Run("User/tarry", "", {}).Body, page);
}

TEST(Microblog, NeighboursHaveSomethingOnTheirPages)
{
    const OwnFolder folder;
    Microblog blog(folder);
    List<Ref<ServerNeighbour>> neighbours;
    ASSERT_TRUE(FromJson(*ReadWholeFile("content/server/neighbours.json"), neighbours));
    blog.Introduce(neighbours);
    for (const auto& neighbour : neighbours)
        EXPECT_EQ(neighbour->PageName.empty(), neighbour->Posts.empty()) << neighbour->Name->En;
    for (const char* page : {"User/hob_gulls", "Tag/gulls", "Tag/カモメ"})
        EXPECT_NE(blog.Run(page, "", {}).Body.find("Thirty-one, and Susan"), std::string::npos) << page;
    EXPECT_EQ(blog.Run("User/tarry", "", {}).Body.find("Susan"), std::string::npos);
}

TEST(Microblog, ShowsWhatWasPostedUntilTheEnd)
{
    const OwnFolder folder;
    const auto post = MakeRef<BlogPost>();
    post->Author = "tarry_7919";
    post->Message = "<b>Back</b> & dry\n#hovra";
    post->Picture = "a picture";
    EXPECT_EQ(Microblog(folder).Run("Post", Pack(post), {}).Status, 200);
    EXPECT_EQ(Microblog(folder).Run("Post", "nonsense", {}).Status, 400);
    const auto novel = MakeRef<BlogPost>(BlogPost{.Message = std::string(100'000, 'x')});
    EXPECT_EQ(Microblog(folder).Run("Post", Pack(novel), {}).Status, 400);
    const auto noise = MakeRef<BlogPost>(BlogPost{.Message = "\xff"});
    EXPECT_EQ(Microblog(folder).Run("Post", Pack(noise), {}).Status, 400);

    Microblog again(folder); // the server was started anew
    const std::string page = again.Run("User/tarry_7919", "", {}).Body;
    EXPECT_NE(page.find("&lt;b&gt;Back&lt;/b&gt; &amp; dry"), page.npos) << page;
    EXPECT_NE(again.Run("Tag/hovra", "", {}).Body.find("dry"), std::string::npos);
    EXPECT_EQ(again.Run("Tag/hov", "", {}).Body.find("dry"), std::string::npos) << "another tag";
    const size_t picture = page.find("Picture/");
    ASSERT_NE(picture, page.npos);
    EXPECT_EQ(again.Run(page.substr(picture, page.find('"', picture) - picture), "", {}).Body, "a picture");
    for (const char* other : {"Picture/../posts.json", "Picture/posts.json"})
        EXPECT_EQ(again.Run(other, "", {}).Status, 404) << other;

    ServerBlog full;
    for (int i = 0; i < 200; ++i)
        full.Posts.push_back(MakeRef<ServerBlogPost>(ServerBlogPost{.PictureFile = std::to_string(i) + ".jpg"}));
    ASSERT_TRUE(WriteFileSafely(folder + "/posts.json", ToJson(MakeRef<ServerBlog>(full))));
    for (const char* picture : {"0.jpg", "1.jpg"})
        ASSERT_TRUE(WriteFileSafely(folder + "/" + picture, "old"));
    Microblog crowded(folder);
    EXPECT_EQ(crowded.Run("Post", Pack(post), {}).Status, 200);
    EXPECT_EQ(crowded.Run("Picture/0.jpg", "", {}).Status, 404) << "gone with its post";
    EXPECT_EQ(crowded.Run("Picture/1.jpg", "", {}).Body, "old");
}
