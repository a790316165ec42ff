#pragma once
#include "records/protocol/sns_names.hpp"
#include "records/server/state.hpp"
#include "server/http/HttpServer.hpp"

namespace Server
{

using namespace Shared;

// Shows what players tell others, in place of the microblog on a phone. Nothing of it leaves the machine.
class Microblog
{
public:
    explicit Microblog(std::string folder);
    void Introduce(const List<Ref<ServerNeighbour>>& neighbours) { _neighbours = neighbours; } // some have a page

    // "Post" takes a BlogPost. "User/tarry" and "Tag/hovra" are pages, "Picture/3.jpg" is what stands on them.
    HttpServer::Answer Run(std::string_view path, const std::string& body, Time now);

    static HttpServer::Answer MakePage(const std::string& title, const std::string& content);

private:
    bool Add(const std::string& body, Time now);
    bool IsLast(const BlogPost& told) const; // it comes again when the device has changed its network
    template <class F, class G>
    HttpServer::Answer ShowPosts(const std::string& title, F&& isShown, G&& isWriter) const;

    std::string _folder;
    Ref<ServerBlog> _kept;
    List<Ref<ServerNeighbour>> _neighbours;
};

} // namespace Server
