/*
 * Loads a page, turns it into rows of labels and buttons, and keeps a history to go back and forth
 * in. Load, GoBack and GoForward set the place in the history, and Fetch then starts FetchPage for
 * the address there; EachFrame drives that coroutine. A page comes from the packaged files or the
 * game's server, and other addresses are handed to the device. Results pass through Finish, which
 * fills the rows and tells the listeners, and a tapped link returns through Follow.
 */
#include "platform/web/HovWebViewCustom.hpp"

#include "base/SafeFile.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "engine/TextLanguage.hpp"
#include "net/Http2Request.hpp"
#include "net/SilentGroup.hpp"
#include "net/WebAddress.hpp"
#include "platform/web/PageParts.hpp"
#include "platform/WebViewManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(HovWebViewCustom)

HovWebViewCustom::Message HovWebViewCustom::Message::Read(const std::string& link)
{
    Message message{.RawMessage = link, .Scheme = link.substr(0, link.find("://")), .Path = {}, .Args = {}};
    std::string_view rest = link;
    // Without "://" the scheme is the whole link; the min then keeps the cut within the text and
    // leaves path and arguments empty.
    rest.remove_prefix(std::min(message.Scheme.size() + 3, rest.size()));
    const size_t question = rest.find('?');
    message.Path = rest.substr(0, question);
    while (message.Path.ends_with('/'))
        message.Path.pop_back();
    rest.remove_prefix(question == rest.npos ? rest.size() : question + 1);
    while (!rest.empty())
    {
        const std::string_view pair = rest.substr(0, rest.find('&'));
        rest.remove_prefix(std::min(pair.size() + 1, rest.size()));
        const size_t equals = std::min(pair.find('='), pair.size());
        message.Args[std::string(pair.substr(0, equals))] = pair.substr(std::min(equals + 1, pair.size()));
    }
    return message;
}

void HovWebViewCustom::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_page, _items, _title, _heading, _paragraph, _link));
}

void HovWebViewCustom::Show(bool isShown) { UIUtil::SetDisplay(_page, isShown); }

void HovWebViewCustom::Load(const std::string& url)
{
    // Loading from the middle drops what lay ahead: with A, B, C and the place at B, loading D
    // leaves A, B, D and the place at D. The first page stays at place 0.
    if (!_history.empty())
        _history.resize(++_place);
    _history.push_back(url);
    Fetch();
}

void HovWebViewCustom::GoBack()
{
    if (!CanGoBack())
        return;
    --_place;
    Fetch();
}

void HovWebViewCustom::GoForward()
{
    if (!CanGoForward())
        return;
    ++_place;
    Fetch();
}

void HovWebViewCustom::SetCookie(const std::string& url, const std::string& cookie)
{
    // One cookie text is kept per server, so a second call replaces the first. An address that
    // can't be parsed is ignored.
    if (const auto address = WebAddress::Parse(url))
        _cookies[address->Authority()] = cookie;
}

void HovWebViewCustom::Fetch() { _loading.Start(FetchPage(Url())); }

Routine HovWebViewCustom::FetchPage(std::string url)
{
    OnPageStarted();
    const std::string packaged = WebViewManager::GetStreamingAssetsUrl({});
    if (url.starts_with(packaged))
    {
        // Without "?" or "#" the search gives npos, and the length is still far beyond the end, so
        // substr takes the whole rest.
        const std::string path = url.substr(packaged.size(), url.find_first_of("?#") - packaged.size());
        // A path that IsInnerPath refuses and a file that can't be read both end as 404.
        const auto html = IsInnerPath(path) ? ReadWholeFile(WebViewManager::PackagedFolder() + path) : std::nullopt;
        Finish(url, html ? HttpOk : 404, html.value_or(""));
    }
    else if (WebViewManager::IsOwnPage(url))
        co_yield FetchFromServer(url);
    else
        ShowElsewhere(url);
}

void HovWebViewCustom::ShowElsewhere(const std::string& url)
{
    // If the device can't open the address, listeners get it with HttpElsewhere, and the rows of
    // the earlier page stay.
    if (OpenAddress(url))
        OnShouldClose();
    else
        Finish(url, HttpElsewhere, {});
}

Routine HovWebViewCustom::FetchFromServer(std::string url)
{
    const std::string server = WebAddress::Parse(url)->Authority();
    const auto request = MakeRef<Http2Request>();
    if (const auto cookie = _cookies.find(server); cookie != _cookies.end())
        request->RequestHeaders = {"Cookie: " + cookie->second};
    request->Get(url, GetSilentGroup(server)->GroupId());
    co_yield request;
    // A response code of zero means that no answer came, which is reported as an error and not as
    // a finished page.
    if (!request->ResponseCode())
        OnPageErrorReceived(-1, request->Error());
    else if (request->IsError())
        Finish(url, request->ResponseCode(), {});
    else if (const std::string& page = request->FinalUri(); WebViewManager::IsOwnPage(page))
    {
        // Follow resolves relative links against this entry too, so it must hold the address after
        // redirects.
        _history[_place] = page; // what the page may do is judged by where it stands
        Finish(page, request->ResponseCode(), request->Data());
    }
    else
        ShowElsewhere(page);
}

void HovWebViewCustom::Finish(const std::string& url, int64_t status, const std::string& html)
{
    // Other statuses leave the old rows in place. The rows are filled before the event, so
    // listeners find the new page.
    if (status == HttpOk)
        Fill(html);
    OnPageFinished(status, url);
}

void HovWebViewCustom::Fill(const std::string& html)
{
    // Walks a copy, so that destroying a row can't disturb the list under the loop.
    for (SceneObject* old : std::vector(_items->Children()))
        old->Destroy();
    for (const PagePart& part : ReadPage(html, TextLanguage))
    {
        using Kind = PagePart::Kind;
        if (part.What == Kind::Title && part.Text == _titleAbove)
            continue;
        const auto& look = part.What == Kind::Title ? _title
            : part.What == Kind::Heading            ? _heading
            : part.What == Kind::Link               ? _link
                                                    : _paragraph;
        const Handle<SceneObject> row = Instantiate(look, _items);
        const auto label = row->GetInChildren<Label>(true);
        label->IsRich = false; // a page has no tags of ours
        label->Text = part.Text;
        // The address is captured by value because the part is gone once the rows are built.
        if (const auto button = row->Get<AppButton>())
            UIUtil::AddListener(button, {this, [this, address = part.Address] { Follow(address); }});
    }
    _items->GetRect()->AnchoredPosition = {}; // from its first line on
}

void HovWebViewCustom::Follow(const std::string& link)
{
    const auto page = WebAddress::Parse(Url());
    const auto target = page ? page->Follow(link) : std::nullopt;
    // The registered scheme is tested first, before a link can be opened or loaded as an address.
    // A link that is neither a message nor resolvable does nothing.
    if (!_scheme.empty() && link.starts_with(_scheme + "://"))
        OnMessageReceived(Message::Read(link)); // as the page has it, nothing escaped anew
    else if (target && (_opensLinksOutside || !WebViewManager::IsOwnPage(target->Uri)))
        OpenAddress(target->Uri);
    else if (target)
        Load(target->Uri);
}

} // namespace App
