#pragma once
#include "sns/SnsContents.hpp"

namespace App
{

// What a picture of the fight tells: where it is, against whom, and who fights.
SnsContents::Data TellBattle(MstSnsMessageEnum messageType);

} // namespace App
