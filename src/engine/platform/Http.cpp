#include "engine/platform/Http.h"

#include <algorithm>
#include <charconv>
#include <memory>

#include <curl/curl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>

#include "engine/Engine.h"
#include "engine/platform/Log.h"
#include "engine/text/Utf.h"
#include "engine/world/Lasting.h"

namespace engine {

// The network library's side of one exchange.
class HttpTransfer {
public:
    static void Start(const Shared<HttpExchange>& exchange, Shared<DownloadHandler> handler,
                      const std::string* form, const HttpExchange::Fields& headers = {});
    static void Update();
    static void EndAll();
    static bool IsAnyUnderWay() { return !All().empty(); }

    HttpTransfer(const HttpTransfer&) = delete;
    ~HttpTransfer() {
        if (isUnderWay) curl_multi_remove_handle(Library(), handle);
        curl_easy_cleanup(handle);
        curl_slist_free_all(requestHeaders);
    }

private:
    HttpTransfer() = default;

    static CURLM* Library() {
        static CURLM* const library = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
        return library;
    }
    // Never ends: static objects may still hold exchanges when the program does.
    static std::vector<std::unique_ptr<HttpTransfer>>& All() {
        static auto* const all = new std::vector<std::unique_ptr<HttpTransfer>>;
        return *all;
    }

    void SetUp(const std::string& address);
    void Finish(CURLcode result);
    bool IsSuccess() const { return exchange->status >= 200 && exchange->status < 300; }

    static int WatchConnection(void*, curl_socket_t connection, curlsocktype);
    static size_t TakeHeader(char* bytes, size_t, size_t count, void* self);
    static size_t TakeBody(char* bytes, size_t, size_t count, void* self);
    bool Deliver(std::string_view bytes);

    Shared<HttpExchange> exchange;
    Shared<DownloadHandler> handler;
    std::string form;
    bool isPost = false;
    bool isUnderWay = false;
    CURL* handle = curl_easy_init();
    curl_slist* requestHeaders = nullptr;
    char reason[CURL_ERROR_SIZE] = {};
};

void HttpTransfer::Start(const Shared<HttpExchange>& exchange, Shared<DownloadHandler> handler,
                         const std::string* form, const HttpExchange::Fields& headers) {
    std::unique_ptr<HttpTransfer> transfer(new HttpTransfer());
    transfer->exchange = exchange;
    transfer->handler = std::move(handler);
    transfer->isPost = form != nullptr;
    if (form != nullptr) transfer->form = *form;
    for (const auto& [name, value] : headers)
        transfer->requestHeaders = curl_slist_append(transfer->requestHeaders, (name + ": " + value).c_str());
    transfer->SetUp(exchange->address);
    // Under way from the next update on: this may be inside a call of the library.
    All().push_back(std::move(transfer));
}

void HttpTransfer::SetUp(const std::string& address) {
    const bool isHere = HttpExchange::IsOnThisMachine(address);
    const char* const schemes = isHere && !address.starts_with("https") ? "http,https" : "https";
    curl_easy_setopt(handle, CURLOPT_URL, address.c_str());
    if (isHere) curl_easy_setopt(handle, CURLOPT_PROXY, "");
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, schemes);
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, schemes);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYPEER, 1L);
    curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 2L);
    // Or each connection would read all trusted certificates anew.
    curl_easy_setopt(handle, CURLOPT_CAPATH, nullptr);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // A phone that changes its network leaves dead connections behind, and nothing tells. So what is sent while another
    // exchange is under way, perhaps in vain, gets a connection of its own, which HTTP/2 would share.
    curl_easy_setopt(handle, CURLOPT_HTTP_VERSION, long{CURL_HTTP_VERSION_1_1});
    curl_easy_setopt(handle, CURLOPT_FRESH_CONNECT, long{IsAnyUnderWay()});
    curl_easy_setopt(handle, CURLOPT_SOCKOPTFUNCTION, &WatchConnection);
    curl_easy_setopt(handle, CURLOPT_TCP_KEEPALIVE, 1L);
    curl_easy_setopt(handle, CURLOPT_TCP_KEEPIDLE, 15L);
    curl_easy_setopt(handle, CURLOPT_TCP_KEEPINTVL, 5L);
    // Or breaking an exchange off holds the frame up until the search for the server's name ends.
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, reason);
    curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    if (!isPost) return;
    requestHeaders = curl_slist_append(requestHeaders, "Expect:");  // or long forms would wait for an answer
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, requestHeaders);
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, form.data());
}

// The system ends one that has shown no sign of life for half a minute, also while it is idle.
int HttpTransfer::WatchConnection(void*, curl_socket_t connection, curlsocktype) {
    const int milliseconds = 30'000;
    setsockopt(connection, IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, sizeof(milliseconds));
    return CURL_SOCKOPT_OK;
}

void HttpTransfer::Update() {
    if (All().empty()) return;
    for (size_t i = 0; i < All().size(); ++i) {
        HttpTransfer& transfer = *All()[i];
        if (transfer.isUnderWay || transfer.exchange->isDone) continue;
        transfer.isUnderWay = true;
        curl_multi_add_handle(Library(), transfer.handle);
    }
    // Once to connect and once more to send: a server hangs up on who says nothing, and this frame may take long.
    int running = 0;
    for (int i = 0; i < 2; ++i) curl_multi_perform(Library(), &running);
    for (int left = 0; const CURLMsg* message = curl_multi_info_read(Library(), &left);) {
        if (message->msg != CURLMSG_DONE) continue;
        HttpTransfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->Finish(message->data.result);
    }
    std::erase_if(All(),
                  [](const std::unique_ptr<HttpTransfer>& transfer) { return transfer->exchange->isDone; });
}

void HttpTransfer::EndAll() {
    for (size_t i = 0; i < All().size(); ++i) All()[i]->exchange->Abort();
}

void HttpTransfer::Finish(CURLcode result) {
    if (exchange->isDone) return;
    if (result != CURLE_OK) return exchange->End(reason[0] != '\0' ? reason : curl_easy_strerror(result));
    if (exchange->status >= 400) {
        const std::string& line = exchange->headers.front().second;
        return exchange->End(line.substr(std::min(line.find(' ') + 1, line.size())));
    }
    exchange->End("");
    if (!handler || !IsSuccess()) return;
    try {
        handler->CompleteContent();
    } catch (...) {
        Log::CurrentException("the end of a download");
    }
}

size_t HttpTransfer::TakeHeader(char* bytes, size_t, size_t count, void* self) {
    HttpExchange& exchange = *static_cast<HttpTransfer*>(self)->exchange;
    std::string_view line(bytes, count);
    while (!line.empty() && static_cast<unsigned char>(line.back()) <= ' ') line.remove_suffix(1);
    if (line.starts_with("HTTP/")) {  // the answer before was a redirection
        exchange.headers.assign(1, {"STATUS", std::string(line)});
        const size_t blank = std::min(line.find(' ') + 1, line.size());
        exchange.status = 0;
        std::from_chars(line.data() + blank, line.data() + line.size(), exchange.status);
    } else if (const size_t colon = line.find(':'); colon != std::string_view::npos) {
        const size_t value = std::min(line.find_first_not_of(" \t", colon + 1), line.size());
        exchange.headers.emplace_back(ToUpper(line.substr(0, colon)), line.substr(value));
    }
    return count;
}

size_t HttpTransfer::TakeBody(char* bytes, size_t, size_t count, void* self) {
    HttpTransfer& transfer = *static_cast<HttpTransfer*>(self);
    HttpExchange& exchange = *transfer.exchange;
    curl_off_t length = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    exchange.expectedBytes = std::max<int64_t>(length, 0);
    try {
        if (!exchange.isDone && transfer.Deliver({bytes, count})) return count;
    } catch (...) {
        Log::CurrentException("receiving a download");
    }
    exchange.Abort();
    return CURL_WRITEFUNC_ERROR;
}

bool HttpTransfer::Deliver(std::string_view bytes) {
    if (!handler || !IsSuccess()) {
        exchange->receivedBytes += static_cast<int64_t>(bytes.size());
        exchange->text += bytes;
        return true;
    }
    while (!bytes.empty()) {
        const std::string_view piece = bytes.substr(0, std::max<size_t>(handler->bufferSize, 1));
        exchange->receivedBytes += static_cast<int64_t>(piece.size());
        if (!handler->ReceiveData(piece) || exchange->isDone) return false;
        bytes.remove_prefix(piece.size());
    }
    return true;
}

// ---- The exchange ----

Shared<HttpExchange> HttpExchange::Get(const std::string& address, Shared<DownloadHandler> handler) {
    Shared<HttpExchange> exchange = MakeShared<HttpExchange>();
    exchange->address = address;
    HttpTransfer::Start(exchange, std::move(handler), nullptr);
    return exchange;
}

Shared<HttpExchange> HttpExchange::PostForm(const std::string& address, const Fields& fields,
                                            const Fields& headers) {
    std::string form;
    const auto add = [&form](const std::string& text) {
        char* const escaped = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
        if (escaped != nullptr && !text.empty()) form += escaped;
        curl_free(escaped);
    };
    for (const auto& [name, value] : fields) {
        if (!form.empty()) form += '&';
        add(name);
        form += '=';
        add(value);
    }
    Shared<HttpExchange> exchange = MakeShared<HttpExchange>();
    exchange->address = address;
    HttpTransfer::Start(exchange, nullptr, &form, headers);
    return exchange;
}

bool HttpExchange::IsOnThisMachine(std::string_view address) {
    const size_t scheme = address.find("://");
    if (scheme == std::string_view::npos) return false;
    address.remove_prefix(scheme + 3);
    for (const std::string_view host : {"127.0.0.1", "localhost", "[::1]"}) {
        if (!address.starts_with(host)) continue;
        const std::string_view rest = address.substr(host.size());
        const size_t port = rest.starts_with(':') ? rest.find_first_not_of("0123456789", 1) : 0;
        if (port >= rest.size() || rest[port] == '/') return true;
    }
    return false;
}

bool HttpExchange::IsAnyUnderWay() { return HttpTransfer::IsAnyUnderWay(); }
void HttpExchange::MoveAll() { HttpTransfer::Update(); }

void HttpExchange::Abort() {
    if (!isDone) End("aborted");
}

void HttpExchange::End(std::string reason) {
    isDone = true;
    error = std::move(reason);
}

std::string HttpExchange::GetHeader(std::string_view name) const {
    const std::string wanted = ToUpper(name);
    for (const auto& [key, value] : headers)
        if (key == wanted) return value;
    return "";
}

float HttpExchange::GetProgress() const {
    if (isDone && error.empty()) return 1;
    return expectedBytes == 0
               ? 0
               : std::min(1.0f, static_cast<float>(receivedBytes) / static_cast<float>(expectedBytes));
}

namespace {
const bool movesTransfers = Engine::OnPhase(Phase::Input, &HttpExchange::MoveAll);
const LastingReset transfersReset(&HttpTransfer::EndAll);
}  // namespace

}  // namespace engine
