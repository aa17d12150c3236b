using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Sells the game's products on a web page of its own. `WebStore.json` lists them with their prices.
public sealed partial class Service
{
    static readonly TimeSpan timeToPay = TimeSpan.FromMinutes(30);

    /// <summary>Answers with a code that tells the checkout page what the player wants to buy.</summary>
    Answer StartCheckout(Call call)
    {
        var product = Read("WebStore").FirstOrDefault(product => (string?)product["product_id"] == call.Get<string>("product_id"));
        if (product == null)
            return new(404);
        storage.Run("DELETE FROM checkouts WHERE transaction_id IS NULL AND expiry < @now", ("now", UnixMilliseconds));
        var code = Guid.NewGuid().ToString("N");
        var expiry = UnixMilliseconds + (long)timeToPay.TotalMilliseconds;
        storage.Run(
            """
            INSERT INTO checkouts (escrow_code, user_id, product_id, price, expiry) VALUES (@code, @user_id, @product_id, @price, @expiry)
            """, ("code", code), ("user_id", call.Player), ("product_id", (string?)product["product_id"]),
            ("price", (double)product["price"]!), ("expiry", expiry));
        return Json(new { escrow_code = code, expiry });
    }

    /// <summary>Answers with what the checkout page shows: the product and its price.</summary>
    Answer Checkout(Call call)
    {
        var goods = storage.Row(
            "SELECT product_id, price FROM checkouts WHERE escrow_code = @code AND user_id = @user_id AND expiry >= @now",
            ("code", call.Get<string>("code")), ("user_id", call.Player), ("now", UnixMilliseconds));
        return goods == null ? new(404) : Json(goods);
    }

    /// <summary>Marks a purchase as paid. A request that is repeated because its answer was lost changes nothing more.</summary>
    Answer Pay(Call call)
    {
        var paidCount = storage.Run(
            """
            UPDATE checkouts SET transaction_id = COALESCE(transaction_id, @id)
            WHERE escrow_code = @code AND user_id = @user_id AND expiry >= @now
            """, ("id", Guid.NewGuid().ToString("N")), ("code", call.Get<string>("code")), ("user_id", call.Player),
            ("now", UnixMilliseconds));
        return new(paidCount == 1 ? 200 : 404);
    }

    /// <summary>Answers with the purchases that are paid for and haven't been delivered yet.</summary>
    Answer Payments(Call call) => Json(storage.Rows(
        "SELECT transaction_id, product_id, price FROM checkouts WHERE user_id = @user_id AND transaction_id IS NOT NULL ORDER BY expiry",
        ("user_id", call.Player)).Select(row => new JObject
        {
            ["purchased_product"] = new JObject { ["product_id"] = row["product_id"], ["price"] = row["price"] },
            ["transaction_id"] = row["transaction_id"]
        }));

    /// <summary>Deletes a purchase, because the player has received the product.</summary>
    Answer MarkDelivered(Call call)
    {
        storage.Run("DELETE FROM checkouts WHERE transaction_id = @id AND user_id = @user_id",
            ("id", call.Get<string>("transaction_id")), ("user_id", call.Player));
        return new(200);
    }
}
