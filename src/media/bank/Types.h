#pragma once

namespace media {

/// Says which classes stand for the resources of sounds.
void RegisterBankTypes();

}  // namespace media
