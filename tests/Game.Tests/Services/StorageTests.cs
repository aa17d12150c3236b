/*
 * Checks that Storage.InTransaction undoes the work of a callback that throws, and that the
 * storage still takes and keeps new rows afterwards.
 */
using CoachHop.Services;

namespace CoachHop.Game.Tests.Services;

public sealed class StorageTests
{
    [Fact]
    public void After_an_error_inside_a_transaction_the_next_one_works()
    {
        using var storage = new Storage();
        // The return type is written out because the body only throws, so the compiler couldn't
        // infer one.
        Assert.Throws<InvalidOperationException>(() => storage.InTransaction(int () =>
        {
            Add("lost");
            throw new InvalidOperationException();
        }));
        Add("stored");
        Assert.Equal(["stored"], storage.Rows("SELECT * FROM certificate").Select(row => (string?)row["fingerprint"]));

        void Add(string text) => storage.Run("INSERT INTO certificate VALUES (@text)", ("text", text));
    }
}
