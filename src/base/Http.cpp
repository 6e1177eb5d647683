#include "base/Http.h"

#include "base/Log.h"

namespace kelvara {

void Http::send(HttpRequest request, Done) { log("no network for {}", request.tag); }

}  // namespace kelvara
