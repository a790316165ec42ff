/*
 * Keeps players' posts in a folder and shows them as HTML pages. Run splits a path into a kind and
 * a name, which lead to Add, to ShowPosts or to a picture's file. Add builds a new list beside the
 * kept one, writes it to posts.json and only then takes it over, so a failed write leaves the old
 * list in memory. ShowPosts gathers the neighbours' texts and the kept posts that fit, and
 * MakePage puts the common frame around them.
 */
#include "server/blog/Microblog.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "records/protocol/sns.hpp"
#include "server/blog/EscapeHtml.hpp"

#include <algorithm>
#include <filesystem>
#include <sstream>

namespace Server
{

namespace
{

// MostText counts the bytes of author and message together, not letters: 3,333 letters of three
// bytes each nearly fill it.
constexpr size_t KeptPosts = 200, MostText = 10'000;

bool IsFilm(std::string_view file) { return file.ends_with(".ogv"); }

// "#hovra" as a line of its own; a tag that only begins like it is another one.
bool HasTag(std::string_view message, const std::string& tag)
{
    // The whole line has to match: "#hovra" does, "see #hovra" and "#hovra2" don't.
    std::istringstream lines{std::string(message)};
    for (std::string line; std::getline(lines, line);)
        if (line == "#" + tag)
            return true;
    return false;
}

} // namespace

Microblog::Microblog(std::string folder) : _folder(std::move(folder))
{
    const auto json = ReadWholeFile(_folder + "/posts.json");
    // A missing file is no damage, it only means that there are no posts yet. A file that parses
    // to null counts as damaged.
    if (json && (!FromJson(*json, _kept) || !_kept))
    {
        Log::Error("server", "the microblog's damaged posts were put aside");
        PutAside(_folder + "/posts.json");
    }
    // From here on _kept must not be null, as the other methods use it without a check.
    if (!_kept)
        _kept = MakeRef<ServerBlog>();
}

HttpServer::Answer Microblog::Run(std::string_view path, const std::string& body, Time now)
{
    // Both calls of min are for paths without a slash. "Post" gives slash 4 and a name that starts
    // at 4, so it is empty; starting at 5 would make substr throw. "Tag/hovra" gives slash 3 and
    // the name "hovra".
    const size_t slash = std::min(path.find('/'), path.size());
    const std::string_view kind = path.substr(0, slash);
    const std::string name(path.substr(std::min(slash + 1, path.size())));
    if (kind == "Post")
        return {.Body = "", .Status = Add(body, now) ? 200 : 400, .ContentType = "text/plain"};
    if (kind == "User")
        return ShowPosts(
            "@" + name, [&name](const ServerBlogPost& post) { return post.Author == name; },
            [&name](const ServerNeighbour& neighbour) { return neighbour.PageName == name; });
    if (kind == "Tag")
        return ShowPosts(
            "#" + name, [&name](const ServerBlogPost& post) { return HasTag(post.Message, name); },
            [&name](const ServerNeighbour& neighbour)
            {
                return std::ranges::any_of(
                    neighbour.HashTags, [&name](const auto& tag) { return tag->En == name || tag->Ja == name; });
            });
    // The endings keep posts.json, which lies in the same folder, from being served. A picture
    // that can't be read falls through to the 404.
    if (kind == "Picture" && IsInnerPath(name) && (name.ends_with(".jpg") || IsFilm(name)))
        if (auto picture = ReadWholeFile(_folder + "/" + name))
            return {.Body = std::move(*picture), .ContentType = IsFilm(name) ? "video/ogg" : "image/jpeg"};
    return {.Body = "there is no such page", .Status = 404, .ContentType = "text/plain"};
}

// Returns false when the post is refused or can't be written, which Run answers with 400. The
// picture is written before the list that names it, and an old picture goes only after the list
// without it is written.
bool Microblog::Add(const std::string& body, Time now)
{
    Ref<BlogPost> told;
    if (!Unpack(body, told) || !told || told->Author.size() + told->Message.size() > MostText)
        return false;
    const auto post = MakeRef<ServerBlogPost>(ServerBlogPost{.Author = told->Author, .Message = told->Message});
    if (Ref<ServerBlogPost> read; !FromJson(ToJson(post), read)) // bytes that are no letters would lose all posts
        return false;
    // A repeated post is answered like a new one, but isn't stored a second time.
    if (IsLast(*told))
        return true;
    if (!told->Picture.empty())
    {
        // Ogg files begin with "OggS". Whatever begins otherwise is stored as a .jpg.
        const bool isFilm = std::string_view(told->Picture).starts_with("OggS");
        post->PictureFile = Text(std::to_string(now.UtcTicks()) + (isFilm ? ".ogv" : ".jpg"));
        if (!WriteFileSafely(_folder + "/" + std::string(post->PictureFile), told->Picture))
            return false;
    }
    // A new list that shares the posts with the old one; _kept itself stays as it is until the
    // write has succeeded.
    const auto kept = MakeRef<ServerBlog>(*_kept);
    kept->Posts.push_back(post);
    // With 200 posts kept, the new one makes 201, and the first has to go.
    const auto oldest = kept->Posts.size() > KeptPosts ? kept->Posts.front() : nullptr;
    if (oldest)
        kept->Posts.erase(kept->Posts.begin());
    if (!WriteFileSafely(_folder + "/posts.json", ToJson(kept)))
        return false;
    if (oldest && !oldest->PictureFile.empty())
        std::filesystem::remove(_folder + "/" + oldest->PictureFile);
    _kept = kept;
    return true;
}

// Compares with the newest post only, so the same words may be posted again once another post has
// come in between.
bool Microblog::IsLast(const BlogPost& told) const
{
    if (_kept->Posts.empty())
        return false;
    const ServerBlogPost& last = *_kept->Posts.back();
    if (last.Author != told.Author || last.Message != told.Message)
        return false;
    // The picture's bytes are compared, too. If its file can't be read it counts as empty, and a
    // repeated post with a picture is then taken for a new one.
    const auto picture = last.PictureFile.empty() ? std::nullopt : ReadWholeFile(_folder + "/" + last.PictureFile);
    return picture.value_or("") == told.Picture;
}

// The two predicates choose from separate sources: isWriter picks neighbours, whose posts all come
// first, and isShown picks single kept posts.
template <class F, class G>
HttpServer::Answer Microblog::ShowPosts(const std::string& title, F&& isShown, G&& isWriter) const
{
    std::string content;
    for (const auto& neighbour : _neighbours)
        if (isWriter(*neighbour))
            for (const auto& post : neighbour->Posts)
                content += "<section><p lang=\"en\">" + EscapeHtml(post->En) + "</p><p lang=\"ja\">"
                    + EscapeHtml(post->Ja) + "</p></section>\n";
    // Newest first. The index is unsigned, so it is tested before it is lowered: 3 posts give 2,
    // 1, 0, and an empty list never enters the loop.
    for (size_t i = _kept->Posts.size(); i-- > 0;)
    {
        const ServerBlogPost& post = *_kept->Posts[i];
        if (!isShown(post))
            continue;
        content += "<section><p>" + EscapeHtml(post.Message) + "</p>";
        if (IsFilm(post.PictureFile))
            content += "<p><video src=\"/Blog/Picture/" + EscapeHtml(post.PictureFile)
                + "\" controls width=\"100%\"></video></p>";
        else if (!post.PictureFile.empty())
            content +=
                "<p><img src=\"/Blog/Picture/" + EscapeHtml(post.PictureFile) + "\" alt=\"\" width=\"100%\"></p>";
        content += "</section>\n";
    }
    if (content.empty())
        content = "<section lang=\"en\"><p>Nobody has said a word yet.</p></section>\n"
                  "<section lang=\"ja\"><p>まだ、誰も何も言っていません</p></section>\n";
    return MakePage(title, content);
}

// Escapes the title, but puts the content in as it is: callers have to escape whatever text they
// build it from.
HttpServer::Answer Microblog::MakePage(const std::string& title, const std::string& content)
{
    return {
        .Body = "<!DOCTYPE html>\n<meta charset=\"utf-8\">\n<meta name=\"viewport\" content=\"width=device-width\">\n"
                "<link rel=\"stylesheet\" href=\"/pages/page.css\">\n<title>"
            + EscapeHtml(title) + "</title>\n<section><h1>" + EscapeHtml(title) + "</h1></section>\n" + content,
        .ContentType = "text/html; charset=utf-8"};
}

} // namespace Server
