/*
 * Looks up player-facing texts in the master data and turns codes into messages. The getters for
 * result codes and client errors share the general error text, with the code added as a note.
 */
#include "core/Message.hpp"

#include "core/util/StringDefine.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "engine/Platform.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"

namespace App::Message
{

namespace
{

constexpr int32_t Success = 1;

Text AddCode(const Text& text, int32_t code) { return StringDefine::WithNote(text, std::to_string(code)); }

} // namespace

std::string Get(MstMessageTypeEnum id) { return GetMessage(Master().Get<MstMessageRecord>(), id); }

std::string Get(MstMessageTypeEnum id, std::initializer_list<FormatArgument> arguments)
{
    return Format(Get(id), arguments);
}

Ref<const MstResCodeMessageRecord> GetResCodeMessageRecord(int32_t code)
{
    return Master().Get<MstResCodeMessageRecord>().Find(
        [code](const MstResCodeMessageRecord& row) { return row.ResCode == code; });
}

// The code is added to a found text on request, but to the general error in any case. Without a
// row, 5 gives the general error with 5, while 1, success, gives an empty text.
std::string GetByResCode(int32_t code, bool addResCode)
{
    std::string text;
    if (const auto row = GetResCodeMessageRecord(code))
        text = addResCode && code != Success ? AddCode(row->Ja, code) : row->Ja;
    return code == Success || !text.empty() ? text : AddCode(Get(MstMessageTypeEnum::MsgError), code);
}

std::string GetFolderFault()
{
    // Both faults name the private folder in their text; other results give an empty string.
    switch (Folders::FindFault())
    {
    case Folders::Fault::Full: return Get(MstMessageTypeEnum::MsgFolderFullAsk, {Folders::Private()});
    case Folders::Fault::ReadOnly: return Get(MstMessageTypeEnum::MsgFolderReadOnlyAsk, {Folders::Private()});
    default: return {};
    }
}

// MergeUserDataFail, for one, shows the general error with -1000.
std::string GetClientError(ClientErrorCode code) { return AddCode(Get(MstMessageTypeEnum::MsgError), int32_t(code)); }

} // namespace App::Message
