/*
 * Finds the address of each web page, adds what the page is told of the player, and shows it in a
 * dialog or outside the game. GetUri() takes the row of a type, appends the query of GetUrlParam()
 * and resolves the result against a root; Open() hands it to the dialog. IsOwnPage() and
 * MayCommand() compare addresses with the same roots and rows. The last part builds and checks the
 * code that a survey page receives. Relative addresses need WebRoot, and the queries read the ids
 * that NetworkManager holds at that moment.
 */
#include "platform/WebViewManager.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/Platform.hpp"
#include "net/NetworkManager.hpp"
#include "net/protocol/Hash.hpp"
#include "net/WebAddress.hpp"
#include "platform/web/WebViewDialogContent.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "ui/AppButton.hpp"

#include <algorithm>
#include <charconv>
#include <numeric>

namespace App::WebViewManager
{

namespace
{

constexpr std::string_view PackagedRoot = "packaged://Html/";

struct KnownPage
{
    MstWebTypeEnum Type;
    MstMessageTypeEnum Title;
};
// The titles for Open(type). A type that isn't listed opens with an empty title.
constexpr KnownPage Pages[] = {
    {MstWebTypeEnum::Contact, MstMessageTypeEnum::ContactTitle},
    {MstWebTypeEnum::InfoUpdate, MstMessageTypeEnum::Information},
    {MstWebTypeEnum::InfoEvent, MstMessageTypeEnum::Information},
    {MstWebTypeEnum::InfoBug, MstMessageTypeEnum::Information},
    {MstWebTypeEnum::TermsOfService, MstMessageTypeEnum::TermsOfService},
    {MstWebTypeEnum::PrivacyPolicy, MstMessageTypeEnum::PrivacyPolicy},
    {MstWebTypeEnum::Credit, MstMessageTypeEnum::Credit},
    {MstWebTypeEnum::CopyrightNotice, MstMessageTypeEnum::CopyrightNotice},
    {MstWebTypeEnum::PaymentServicesAct, MstMessageTypeEnum::SpecificTradeLawTitle},
    {MstWebTypeEnum::GameHelp, MstMessageTypeEnum::GameHelp},
    {MstWebTypeEnum::SnsDataPolicy, MstMessageTypeEnum::SnsDataPolicy},
    {MstWebTypeEnum::ContentsGuideline, MstMessageTypeEnum::ContentsGuideline},
    {MstWebTypeEnum::SpecifiedCommercialTransactionsAct_12_6_Gacha,
        MstMessageTypeEnum::TitleSpecifiedCommercialTransactionsAct_12_6},
    {MstWebTypeEnum::SpecifiedCommercialTransactionsAct_12_6_Ap,
        MstMessageTypeEnum::TitleSpecifiedCommercialTransactionsAct_12_6},
    {MstWebTypeEnum::SpecifiedCommercialTransactionsAct_12_6_Continue,
        MstMessageTypeEnum::TitleSpecifiedCommercialTransactionsAct_12_6},
    {MstWebTypeEnum::Disclaimer1, MstMessageTypeEnum::Disclaimer},
    {MstWebTypeEnum::Disclaimer2, MstMessageTypeEnum::Disclaimer},
    {MstWebTypeEnum::KolvaneCampaignInfo, MstMessageTypeEnum::TitleKolvaneCampaignInfo},
};
// These go to OpenAddress() first and fall back to the dialog in the game when it returns false.
constexpr MstWebTypeEnum BesideTheGame[] = {MstWebTypeEnum::MaintenanceStaticUrl, MstWebTypeEnum::Contact,
    MstWebTypeEnum::OfficialSite, MstWebTypeEnum::Refund};

// Tells whoever answers the player's letter what the game ran on.
std::string ContactQuery()
{
    // Zero stands for a player without a code yet and is sent as "noID".
    const int64_t code = NetworkManager::FriendCode;
    return "?player_id=" + (code ? std::to_string(code) : "noID") + "&app_version=" + EscapeData(AppFacts::Version())
        + "&os_version=Android&device_name=" + EscapeData(AppFacts::DeviceModel());
}

std::string RefundQuery(const std::string& format, const std::string& baseUrl)
{
    if (format.empty() || NetworkManager::TransferId.empty())
        return {};
    const UserData* user = QueryContext().User();
    // The format receives three values in this order: paid gems, transfer id, user name. Both
    // texts are escaped, since an "&" in a name would otherwise begin a new parameter.
    const int64_t gems = GetPossession(user, MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::PayGem));
    // An address that already has a query is continued with "&", as a second "?" would not
    // separate parameters.
    return (baseUrl.find('?') == baseUrl.npos ? "?" : "&")
        + Format(format, {gems, EscapeData(NetworkManager::TransferId), EscapeData(GetUserName(user))});
}

// The session is as good as the player's account: it never goes where somebody on the way could read it.
std::string CampaignQuery(const std::string& format, const std::string& baseUrl)
{
    // The address of a row may be relative, so it is resolved first; only the absolute form shows
    // over which connection the session would travel.
    const auto page = WebAddress::Parse(GetUri(baseUrl));
    if (format.empty() || NetworkManager::SessionId.empty() || NetworkManager::UserId < 1 || !page || !page->IsSafe())
        return {};
    return "?" + Format(format, {EscapeData(NetworkManager::SessionId), NetworkManager::UserId});
}

std::string EnqueteQuery(const std::string& format)
{
    const int64_t friendCode = NetworkManager::FriendCode, userId = NetworkManager::UserId;
    // Both ids must be positive. Otherwise the code stays empty and the page is opened without a
    // query.
    const std::string code =
        !format.empty() && friendCode > 0 && userId > 0 ? CreateEnqueteSiteCode(friendCode, userId) : "";
    return code.empty() ? "" : "?" + Format(format, {code});
}

std::string AuthorityOf(const std::string& uri)
{
    const auto address = WebAddress::Parse(uri);
    // An address that can't be parsed gives an empty text, so two such addresses compare as equal;
    // whoever compares must rule that out.
    return address ? address->Authority() : "";
}

} // namespace

std::string EscapeData(std::string_view text)
{
    constexpr char Digits[] = "0123456789ABCDEF";
    std::string escaped;
    for (const char letter : text)
    {
        const uint8_t byte = uint8_t(letter);
        // The limit of 0x80 keeps isalnum() from accepting bytes above ASCII under some locale.
        // Each byte is escaped by itself: a space becomes "%20", and "é" in UTF-8 becomes
        // "%C3%A9".
        if (byte < 0x80 && (std::isalnum(byte) || std::string_view("-._~").find(letter) != std::string_view::npos))
            escaped += letter;
        else
            escaped.append({'%', Digits[byte >> 4], Digits[byte & 15]});
    }
    return escaped;
}

// ---- addresses

Ref<const MstWebParamRecord> GetMstWebParamRecord(MstWebTypeEnum type)
{
    return Master().Get<MstWebParamRecord>().Find([type](const MstWebParamRecord& row) { return row.WebType == type; });
}

std::string GetUri(MstWebTypeEnum type)
{
    const auto row = GetMstWebParamRecord(type);
    // The query is added before the address is resolved. A missing row gives an empty address,
    // which GetUri() returns as empty.
    const std::string address = GetRecordUrl(row, true);
    return row && row->LocalFlag == 1 ? GetStreamingAssetsUrl(address) : GetUri(address);
}

std::string GetUri(const std::string& address)
{
    if (address.empty())
        return {};
    const auto isBelow = [&address](std::string_view folder)
    {
        // Only the letters of the address are lowered, so `folder` must be given in lower case:
        // "Web/help" is below "web/". An address shorter than the folder differs in length and
        // doesn't match.
        return std::ranges::equal(std::string_view(address).substr(0, folder.size()), folder, {},
            [](unsigned char letter) { return std::tolower(letter); });
    };
    const bool isAbsolute = address.find("://") != address.npos;
    // An absolute address is its own root. Relative ones below "twitter/" or "web/" belong to the
    // game server, and the others to WebRoot.
    const auto root = WebAddress::Parse(isAbsolute   ? address
            : isBelow("twitter/") || isBelow("web/") ? NetworkManager::ServerUri()
                                                     : WebRoot);
    const auto page = isAbsolute || !root ? root : root->Follow(address);
    // Empty when the root or the address can't be parsed.
    return page ? page->Uri : "";
}

std::string GetStreamingAssetsUrl(const std::string& path) { return std::string(PackagedRoot) + path; }
std::string PackagedFolder() { return Folders::BuiltIn() + "/Html/"; }

std::string GetRecordUrl(const MstWebParamRecord* row, bool addParam)
{
    if (!row)
        return {};
    // DefaultUrl wins; AndroidUrl counts only when that is empty.
    const std::string address = row->DefaultUrl.empty() ? row->AndroidUrl : row->DefaultUrl;
    return addParam ? address + GetUrlParam(row, address) : address;
}

std::string GetUrlParam(const MstWebParamRecord* row, const std::string& baseUrl)
{
    if (!row || baseUrl.empty())
        return {};
    // A type without a case here is told nothing about the player.
    switch (row->WebType)
    {
    case MstWebTypeEnum::Contact: return ContactQuery();
    case MstWebTypeEnum::Refund: return RefundQuery(row->UrlParam1, baseUrl);
    case MstWebTypeEnum::EnqueteSite: return EnqueteQuery(row->UrlParam1);
    case MstWebTypeEnum::KolvaneCampaignUserPage: return CampaignQuery(row->UrlParam1, baseUrl);
    default: return {};
    }
}

bool IsOwnPage(const std::string& uri)
{
    const auto address = WebAddress::Parse(uri);
    // Packaged pages are known by their prefix. Others need a safe address and the same authority
    // as WebRoot or the game server, whatever their path is.
    return uri.starts_with(PackagedRoot)
        || (address && address->IsSafe()
            && (address->Authority() == AuthorityOf(WebRoot)
                || address->Authority() == AuthorityOf(NetworkManager::ServerUri())));
}

bool MayCommand(const std::string& uri)
{
    const std::string authority = AuthorityOf(uri);
    if (IsOwnPage(uri))
        return true;
    // Wider than IsOwnPage(): the authority of any address in the table will do. An empty one is
    // refused first, because rows whose address can't be parsed also yield an empty text and would
    // match. The rows are read without their queries, which play no part in the authority.
    return !authority.empty()
        && Master().Get<MstWebParamRecord>().Find(
            [&](const MstWebParamRecord& row) { return AuthorityOf(GetUri(GetRecordUrl(&row, false))) == authority; });
}

// ---- showing them

namespace
{

// The part that both Open() functions share; they set the rest on the returned setting before they
// open it.
Ref<Dialog::Setting> MakeDialog(std::string title, WebViewWindow::Setting webViewSetting)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::move(title), "platform/WebViewDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<WebViewDialogContent>(
        WebViewDialogContent::Setting{.WebViewSetting = std::move(webViewSetting)});
    return dialog;
}

} // namespace

Routine Open(std::string title, WebViewWindow::Setting webViewSetting, Dialog::CancelOperationType cancelOperationType)
{
    const auto dialog = MakeDialog(std::move(title), std::move(webViewSetting));
    dialog->EnableHeader = !dialog->Title.empty();
    dialog->CancelOperationType = cancelOperationType;
    return DialogManager::OpenModal(dialog);
}

Routine Open(MstWebTypeEnum type)
{
    const std::string uri = GetUri(type);
    // The order matters: OpenAddress() is tried only for the listed types. If it succeeds, the
    // routine returned is empty, as there is no dialog to wait for.
    if (std::ranges::find(BesideTheGame, type) != std::end(BesideTheGame) && OpenAddress(uri))
        return {};
    const auto* page = std::ranges::find(Pages, type, &KnownPage::Type);
    const auto dialog =
        MakeDialog(page == std::end(Pages) ? "" : Message::Get(page->Title), {.Uri = uri, .EnableRetryCancel = true});
    if (type == MstWebTypeEnum::GameHelp)
    {
        // Ok is muted because OnClick below plays a sound for every button, and Ok would otherwise
        // be heard twice.
        dialog->ButtonInfos[Dialog::ButtonType::Ok] = {
            .Text = Message::Get(MstMessageTypeEnum::CloseHelp), .Mute = true};
        dialog->OnClick = {
            Always, [](Dialog::ButtonType) { AppButton::PlaySe(SeMap::SystemType::Tap); }}; // however it is closed
    }
    return DialogManager::OpenModal(dialog);
}

// ---- surveys

namespace
{

constexpr int64_t DigestOffset = 20'261'109; // the survey's side adds it, too
// The last two characters hold the sum itself, so it covers the 38 before them.
constexpr size_t SummedLength = EnqueteSiteCodeLength - 2;

std::string DigestOf(int64_t friendCode)
{
    // Added without sign, so that a huge number wraps around instead of overflowing. For
    // 1234567890 the text to be hashed is "1254828999".
    const auto text = std::to_string(uint64_t(friendCode) + uint64_t(DigestOffset));
    return ToHex(ComputeHash(HashAlgorithm::Sha256, text), true);
}

std::string SumOf(std::string_view text)
{
    // Adds the character codes and keeps the lowest byte: "AB" gives 65 + 66 = 131, written as
    // "83".
    const int sum =
        std::accumulate(text.begin(), text.end(), 0, [](int all, char letter) { return all + uint8_t(letter); });
    return ToHex(std::string(1, char(sum & 255)), true);
}

} // namespace

std::string CreateEnqueteSiteCode(int64_t friendCode, int64_t userId)
{
    // Each digit becomes two hex characters. A friend code of ten digits fills 20, the user's part
    // 8, and the digest the rest up to 38. Adding 1000 keeps the user's part at four digits: 5007
    // becomes "1007", so the zeros of "007" survive. DecodeEnqueteSiteCode() reads fixed places
    // and therefore counts on ten digits in the friend code.
    const std::string code = ToHex(std::to_string(friendCode), true) + ToHex(std::to_string(userId % 1000 + 1000), true)
        + DigestOf(friendCode);
    // Cuts the digest, which is 64 characters long, down to its first ten.
    const std::string summed = code.substr(0, SummedLength);
    return summed + SumOf(summed);
}

EnqueteSiteCode DecodeEnqueteSiteCode(const std::string& code)
{
    EnqueteSiteCode result;
    std::string bytes;
    for (size_t at = 0; at + 1 < code.size(); at += 2)
    {
        unsigned byte = 0;
        const char* last = code.data() + at + 2;
        // Both characters must be hex digits: in "4G" the reading stops after the "4", and the
        // code is refused. A single character left over at the end is caught by the length below.
        if (std::from_chars(code.data() + at, last, byte, 16).ptr != last)
            return result;
        bytes += char(byte);
    }
    // Has to come before the substr() calls, which throw when they start beyond the end of a short
    // text.
    if (code.size() != EnqueteSiteCodeLength)
        return result;
    // Byte 10 is the "1" that came from adding 1000 and is skipped. The fields are filled even if
    // the checks below fail, so a caller must look at IsValid.
    result = {
        .FriendCode = bytes.substr(0, 10), .UserId = bytes.substr(11, 3), .Digest = ToHex(bytes.substr(14, 5), true)};
    int64_t friendCode = 0;
    const char* last = result.FriendCode.data() + result.FriendCode.size();
    const bool isNumber = std::from_chars(result.FriendCode.data(), last, friendCode).ptr == last;
    // The digest is computed anew from the friend code and compared by its first ten characters.
    // The sum runs over the characters as they were given, not over the bytes, so the case of hex
    // letters counts as well.
    result.IsValid = isNumber && DigestOf(friendCode).starts_with(result.Digest)
        && ToHex(bytes.substr(19), true) == SumOf(std::string_view(code).substr(0, SummedLength));
    return result;
}

} // namespace App::WebViewManager
