#pragma once
#include "core/App.hpp"
#include "dialogs/Dialog.hpp"
#include "engine/Coroutine.hpp"
#include "platform/web/WebViewWindow.hpp"
#include "records/master/web_names.hpp"
#include "records/user/escape_names.hpp"

#include <string>

// The web pages that the game refers to: terms, help, news. The design data name their addresses.
namespace App::WebViewManager
{

inline std::string WebRoot; // the base of relative addresses; ends with "/"

std::string GetUri(MstWebTypeEnum type); // absolute, with what the page is told; empty when there is no such page
std::string GetUri(const std::string& address);

// Shows the page over any screen, and ends when it was closed. Without a title the page's own heading is enough.
//   co_yield WebViewManager::Open(title, {.Uri = WebViewManager::GetUri(MstWebTypeEnum::GachaPercentage)});
Routine Open(std::string title, WebViewWindow::Setting webViewSetting,
    Dialog::CancelOperationType cancelOperationType = Dialog::CancelOperationType::Default);
// With the title that all screens give it. What players read beside the game opens in the browser, if there is one.
Routine Open(MstWebTypeEnum type);

bool IsOwnPage(const std::string& uri); // the game can draw it
bool MayCommand(const std::string& uri); // a page there may ask something of the game

// ---- the parts of an address

Ref<const MstWebParamRecord> GetMstWebParamRecord(MstWebTypeEnum type);
std::string GetRecordUrl(const MstWebParamRecord* row, bool addParam);
std::string GetUrlParam(
    const MstWebParamRecord* row, const std::string& baseUrl); // what the page is told of the player
std::string GetStreamingAssetsUrl(const std::string& path); // of a page that came with the game
std::string PackagedFolder(); // where those lie
std::string EscapeData(std::string_view text);

// ---- who answers a survey

constexpr size_t EnqueteSiteCodeLength = 40;
std::string CreateEnqueteSiteCode(int64_t friendCode, int64_t userId);

struct EnqueteSiteCode
{
    std::string FriendCode, UserId, Digest; // the last two in part
    bool IsValid = false;
};
EnqueteSiteCode DecodeEnqueteSiteCode(const std::string& code);

} // namespace App::WebViewManager
