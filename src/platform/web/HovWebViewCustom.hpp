#pragma once
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"

#include <map>

namespace App
{

// Draws the game's own pages: headings, paragraphs, links. It is no browser. Whatever stands on another server opens in
// that of the device, and without one only its address is shown.
class HovWebViewCustom final : public QelComponent
{
public:
    struct Message // a link of a scheme that the game has registered
    {
        std::string RawMessage, Scheme, Path;
        std::map<std::string, std::string> Args;

        static Message Read(const std::string& link);
    };
    static constexpr int64_t HttpOk = 200, HttpElsewhere = 421; // the page is no page of the game

    Event<> OnPageStarted;
    Event<int64_t, std::string> OnPageFinished; // the answer's status, and the address
    Event<int32_t, std::string> OnPageErrorReceived; // no answer came
    Event<> OnShouldClose; // the page is shown elsewhere
    Event<Message> OnMessageReceived;

    void AddUrlScheme(const std::string& scheme) { _scheme = scheme; }
    void SetOpenLinksInExternalBrowser(bool isOn) { _opensLinksOutside = isOn; }

    void SetTitleAbove(std::string title) { _titleAbove = std::move(title); } // a page doesn't say that again
    void Show(bool isShown); // the page; it goes on loading behind
    void Load(const std::string& url);
    void Reload() { Fetch(); }
    bool CanGoBack() const { return _place > 0; }
    bool CanGoForward() const { return _place + 1 < _history.size(); }
    void GoBack();
    void GoForward();
    std::string Url() const { return _place < _history.size() ? _history[_place] : ""; }

    // Sent along with every request to that server, until the game ends.
    static void SetCookie(const std::string& url, const std::string& cookie);
    static void ClearCookies() { _cookies.clear(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Show(false); }
    void EachFrame() override { _loading.Update(); }

    void Fetch();
    Routine FetchPage(std::string url);
    Routine FetchFromServer(std::string url);
    void ShowElsewhere(const std::string& url);
    void Finish(const std::string& url, int64_t status, const std::string& html);
    void Fill(const std::string& html);
    void Follow(const std::string& link);

    Handle<SceneObject> _page, _items;
    Ref<const Template> _title, _heading, _paragraph, _link;

    std::string _scheme, _titleAbove;
    bool _opensLinksOutside = false;
    std::vector<std::string> _history;
    size_t _place = 0; // in it
    Coroutine _loading;

    static inline std::map<std::string, std::string> _cookies; // by server
};

} // namespace App
