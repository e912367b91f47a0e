namespace Mirevo.Journal;

/// <summary>The device on which learners find their journal.</summary>
public interface IPDA
{
    void OpenPdaDevice();

    void ClosePdaDevice();

    /// <summary>Tells the learner that something has arrived.</summary>
    void NewJournalArticleNotification();

    void UpdateTotalUnread();

    void ShowReminder();

    /// <summary>Once the reminder is gone.</summary>
    void HideReminder();

    /// <summary>The learner has it before them, or already reads.</summary>
    bool IsOpen();
}
