#pragma once
#include "base/Format.hpp"
#include "core/App.hpp"
#include "data/master/MasterTable.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/master/text_names.hpp"

#include <string>

// The texts that players see. They stand in the design data, in the language that was loaded; what is missing there
// reads as empty.
//   Message::Get(MstMessageTypeEnum::Retry)
//   Message::Get(MstMessageTypeEnum::MsgDownloadAsk, {size})
namespace App::Message
{

// Failures that the client itself finds; shown like the server's result codes.
enum class ClientErrorCode
{
    MergeUserDataFail = -1000,
    UnknownErrorHandle = -1001
};

std::string Get(MstMessageTypeEnum id);
std::string Get(MstMessageTypeEnum id, std::initializer_list<FormatArgument> arguments);

// A code without a text reads as the general error with the code; success has none.
std::string GetByResCode(int32_t code, bool addResCode = false);
template <class Code>
    requires std::is_enum_v<Code>
std::string GetByResCode(Code code, bool addResCode = false)
{
    return GetByResCode(int32_t(code), addResCode);
}
Ref<const MstResCodeMessageRecord> GetResCodeMessageRecord(int32_t code);

std::string GetClientError(ClientErrorCode code);
std::string GetFolderFault(); // why the device keeps nothing any more, and what helps; empty while it does

} // namespace App::Message
